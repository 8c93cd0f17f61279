import Button from '@mui/material/Button'
import { UserTile } from '../../../design/avatars/UserTile'
import { AddIcon } from '../../../design/icons'
import { HXBottomSheet } from '../../../design/sheets/HXBottomSheet'
import { useAppSelector } from '../../../store/hooks'
import { isInSameGroupAs } from '../../groups/groupsSelectors'
import { displayName } from '../../users/user'
import styles from './TagSheets.module.css'

interface TaggedUsersModalSheetProps {
  open: boolean
  tags: readonly number[]
  onAdd: () => void
  onClose: () => void
}

/** Everybody who is tagged in a video. */
export function TaggedUsersModalSheet({ open, tags, onAdd, onClose }: TaggedUsersModalSheetProps) {
  return (
    <HXBottomSheet open={open} onClose={onClose} label="Tagged Athletes">
      <div className={styles.header}>
        <h2 className={styles.title}>Tagged Athletes</h2>
        <Button startIcon={<AddIcon />} onClick={onAdd}>
          Add
        </Button>
      </div>
      <ul className={styles.people}>
        {tags.map((userId) => (
          <li key={userId}>
            <TaggedUser userId={userId} />
          </li>
        ))}
      </ul>
    </HXBottomSheet>
  )
}

function TaggedUser({ userId }: { userId: number }) {
  const user = useAppSelector(({ users }) => users[userId])
  const isTeammate = useAppSelector((state) => isInSameGroupAs(state, userId))
  return <UserTile user={user && { name: displayName(user), imageUrl: user.image }} isTeammate={isTeammate} />
}
