import { useState } from 'react'
import { ProfilePicture } from '../../../design/avatars/ProfilePicture'
import { CheckIcon, ExpandIcon, PeopleIcon } from '../../../design/icons'
import { showHXBottomSheet } from '../../../design/sheets/HXBottomSheet'
import { showToast } from '../../../design/toasts/toast'
import { LongColumn } from '../../../design/views/LongColumn'
import { useAppSelector } from '../../../store/hooks'
import { searchUsers, selectGroupId, selectMembersByGroup } from '../../groups/groupsSelectors'
import { LoadingMembers } from '../../users/components/LoadingMembers'
import { SearchTextField } from '../../users/components/SearchTextField'
import { useMembers } from '../../users/useMembers'
import { displayName } from '../../users/user'
import { selectUser } from '../../users/usersSelectors'
import styles from './JournalUserSelectorField.module.css'

interface JournalUserSelectorFieldProps {
  /** Without one, the whole team. */
  userId: number | undefined
  /** Whether the signed-in user may look at others. */
  mayChoose: boolean
  onChanged: (userId: number | undefined) => void
}

const allTeam = 'allTeam'
type Choice = number | typeof allTeam

/** Whose check-ins are shown. */
export function JournalUserSelectorField({ userId, mayChoose, onChanged }: JournalUserSelectorFieldProps) {
  const selected = useAppSelector((state) => selectUser(state, userId ?? 0))

  async function choose() {
    if (!mayChoose) return showToast("Only coaches can view other athlete's check-ins.")
    const chosen = await showHXBottomSheet<Choice>({ title: 'Filter by Athlete' }, (close) => (
      <AthleteList userId={userId} onChosen={close} />
    ))
    if (chosen !== null) onChanged(chosen === allTeam ? undefined : chosen)
  }

  return (
    <button type="button" className={styles.field} aria-haspopup="dialog" onClick={() => void choose()}>
      {userId === undefined ? (
        <PeopleIcon className={styles.team} />
      ) : (
        <ProfilePicture name={selected ? displayName(selected) : ''} imageUrl={selected?.image} radius={16} />
      )}
      <span className={styles.name}>
        {userId === undefined ? 'All Team' : selected && displayName(selected)}
      </span>
      <ExpandIcon className={mayChoose ? styles.open : styles.closed} />
    </button>
  )
}

interface AthleteListProps {
  userId: number | undefined
  onChosen: (choice: Choice) => void
}

/** Everybody in the team by name, and the way back to all of them. */
function AthleteList({ userId, onChosen }: AthleteListProps) {
  const groupId = useAppSelector(selectGroupId)
  const areKnown = useMembers(groupId)
  const users = useAppSelector(selectMembersByGroup)[groupId]
  const [query, setQuery] = useState('')
  return (
    <div className={styles.list}>
      <div className={styles.search}>
        <SearchTextField text={query} onChanged={setQuery} />
      </div>
      <LongColumn
        isList
        rows={[undefined, ...searchUsers(users ?? [], query)]}
        keyOf={(user) => user?.id ?? allTeam}
        usualHeight={56}
        draw={(user) => (
          <button
            type="button"
            className={user ? styles.option : styles.first}
            aria-pressed={user?.id === userId}
            onClick={() => onChosen(user?.id ?? allTeam)}
          >
            {user ? <ProfilePicture name={displayName(user)} imageUrl={user.image} /> : <PeopleIcon />}
            <span>{user ? displayName(user) : 'All Team'}</span>
            {user?.id === userId && <CheckIcon />}
          </button>
        )}
      />
      {!areKnown && <LoadingMembers groupId={groupId} />}
    </div>
  )
}
