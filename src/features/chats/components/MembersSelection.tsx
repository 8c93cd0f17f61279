import Checkbox from '@mui/material/Checkbox'
import { useEffect, useRef, useState } from 'react'
import { Virtuoso } from 'react-virtuoso'
import { ProfilePicture } from '../../../design/avatars/ProfilePicture'
import { HXEmptyState } from '../../../design/views/HXEmptyState'
import { useAppSelector } from '../../../store/hooks'
import { searchUsers, selectGroupId, selectMembersByGroup } from '../../groups/groupsSelectors'
import { HXTagField } from '../../users/components/HXTagField'
import { LoadingMembers } from '../../users/components/LoadingMembers'
import { displayName, type User } from '../../users/user'
import styles from './MembersSelection.module.css'

interface MembersSelectionProps {
  label: string
  /** Who can't be picked: they are in the chat already. */
  excluded: readonly number[]
  /** In the order of picking. */
  picked: readonly User[]
  onChanged: (picked: readonly User[]) => void
  /** Whether the keyboard comes at once. */
  startsTyping?: boolean
}

/** Picks people out of the selected team, whom one finds by their names. */
export function MembersSelection(props: MembersSelectionProps) {
  const { label, excluded, picked, onChanged, startsTyping = false } = props
  const [query, setQuery] = useState('')
  const field = useRef<HTMLInputElement>(null)
  useEffect(() => {
    if (startsTyping) field.current?.focus({ preventScroll: true })
  }, [startsTyping])
  const groupId = useAppSelector(selectGroupId)
  const teammates = useAppSelector(selectMembersByGroup)[groupId]
  const candidates = searchUsers(teammates ?? [], query).filter(({ id }) => !excluded.includes(id))
  const isPicked = ({ id }: User) => picked.some((other) => other.id === id)
  const remove = (user: User) => onChanged(picked.filter(({ id }) => id !== user.id))

  function toggle(user: User) {
    if (isPicked(user)) remove(user)
    else onChanged([...picked, user])
    // Everybody is there again for the next one.
    setQuery('')
  }

  return (
    <>
      <HXTagField
        ref={field}
        label={label}
        value={query}
        onChanged={setQuery}
        selectedUsers={picked}
        onRemove={remove}
      />
      {candidates.length === 0 && (
        <div className={styles.middle}>
          {teammates ? <HXEmptyState message="No teammates found" /> : <LoadingMembers groupId={groupId} />}
        </div>
      )}
      <Virtuoso
        className={styles.candidates}
        data={candidates}
        computeItemKey={(_, { id }) => id}
        itemContent={(_, user) => (
          // biome-ignore lint/a11y/noLabelWithoutControl: it holds the check box
          <label className={styles.candidate}>
            <ProfilePicture name={displayName(user)} imageUrl={user.image} />
            <span className={styles.name}>{displayName(user)}</span>
            <Checkbox checked={isPicked(user)} onChange={() => toggle(user)} />
          </label>
        )}
      />
    </>
  )
}
