import { useDroppable } from '@dnd-kit/core'
import { memo, useState } from 'react'
import { Virtuoso } from 'react-virtuoso'
import { HXLoadingIndicator } from '../../../design/views/HXLoadingIndicator'
import { searchUsers } from '../../groups/groupsSelectors'
import { SearchTextField } from '../../users/components/SearchTextField'
import type { User } from '../../users/user'
import { NoAthletes } from './NoAthletes'
import styles from './UnassignedDraggableUserList.module.css'
import { UserLineItem } from './UserLineItem'

interface UnassignedDraggableUserListProps {
  athletes: readonly User[]
  isLoading: boolean
  /** Whether an athlete is held over it who would leave their line-up. */
  isTarget: boolean
}

/** The athletes who sit in no line-up yet. */
export const UnassignedDraggableUserList = memo(function UnassignedDraggableUserList({
  athletes,
  isLoading,
  isTarget,
}: UnassignedDraggableUserListProps) {
  const [query, setQuery] = useState('')
  const { setNodeRef } = useDroppable({ id: 'unassigned' })
  const shown = searchUsers(athletes, query)
  return (
    <section
      ref={setNodeRef}
      data-place=""
      className={isTarget ? styles.hovered : styles.card}
      aria-label="Unassigned Athletes"
    >
      <h2 className={styles.title}>Unassigned Athletes</h2>
      <div className={styles.search}>
        <SearchTextField text={query} onChanged={setQuery} />
      </div>
      {shown.length > 0 ? (
        <Virtuoso
          className={styles.list}
          data={shown}
          computeItemKey={(_, { id }) => id}
          increaseViewportBy={300}
          itemContent={(_, user) => (
            <div className={styles.athlete}>
              <UserLineItem user={user} />
            </div>
          )}
        />
      ) : (
        <div className={styles.list}>
          {isLoading ? (
            <div className={styles.loading}>
              <HXLoadingIndicator />
            </div>
          ) : (
            <NoAthletes query={query} />
          )}
        </div>
      )}
    </section>
  )
})
