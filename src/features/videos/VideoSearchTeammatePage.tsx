import Checkbox from '@mui/material/Checkbox'
import { useState } from 'react'
import { Virtuoso } from 'react-virtuoso'
import { ProfilePicture } from '../../design/avatars/ProfilePicture'
import { HXTextField } from '../../design/fields/HXTextField'
import { SearchIcon } from '../../design/icons'
import { HXAppBar } from '../../design/views/HXAppBar'
import { HXEmptyState } from '../../design/views/HXEmptyState'
import { Page } from '../../design/views/Page'
import { type ArgsOf, useNavigation, usePageTitle } from '../../navigation'
import { useAppSelector } from '../../store/hooks'
import { selectGroupId } from '../groups/groupsSelectors'
import { LoadingMembers } from '../users/components/LoadingMembers'
import { useMembers } from '../users/useMembers'
import { displayName, isCoach } from '../users/user'
import styles from './VideoSearchTeammatePage.module.css'
import type { VideoSearchTeammateRoute } from './videosRoutes'
import { selectTaggable, toggleVideoTag } from './videoTags'

/** Says who can be seen in a video. */
export default function VideoSearchTeammatePage(props: ArgsOf<typeof VideoSearchTeammateRoute>) {
  usePageTitle('Select Athlete')
  const navigate = useNavigation()
  const [tags, setTags] = useState(props.tags)
  const [search, setSearch] = useState('')
  const ownId = useAppSelector(({ auth }) => auth.userId)
  const groupId = useAppSelector(selectGroupId)
  const areKnown = useMembers(groupId)
  const users = useAppSelector((state) => selectTaggable(state, tags, search))

  function toggle(userId: number) {
    const changed = toggleVideoTag(tags, userId)
    setTags(changed)
    props.onChanged(changed)
  }

  return (
    <Page width="640px">
      <HXAppBar title="Select Athlete" centered onBack={navigate.back} />
      <main className={styles.list}>
        {!areKnown ? (
          <LoadingMembers groupId={groupId} />
        ) : users.length === 0 ? (
          <HXEmptyState message="No user found" />
        ) : (
          <Virtuoso
            data={users}
            fixedItemHeight={55}
            computeItemKey={(_, { id }) => id}
            itemContent={(_, user) => (
              // biome-ignore lint/a11y/noLabelWithoutControl: it holds the check box
              <label className={styles.row}>
                <ProfilePicture
                  name={displayName(user)}
                  imageUrl={user.image}
                  showCoachBanner={isCoach(user, groupId)}
                />
                <span className={styles.name}>
                  {displayName(user)}
                  {user.id === ownId && ' (Me)'}
                </span>
                <Checkbox checked={tags.includes(user.id)} onChange={() => toggle(user.id)} />
              </label>
            )}
          />
        )}
      </main>
      <search className={styles.search}>
        <HXTextField
          value={search}
          onChanged={(text) => setSearch(text.slice(0, 255))}
          hint="Search for teammate"
          aria-label="Search for teammate"
          suffixIcon={SearchIcon}
        />
      </search>
    </Page>
  )
}
