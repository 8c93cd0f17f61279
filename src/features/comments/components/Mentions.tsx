import type { ReactNode } from 'react'
import { useLastShown } from '../../../design/useLastShown'
import styles from './Mentions.module.css'
import { MentionsUsersSearch } from './MentionsUsersSearch'
import type { MentionsController } from './useMentionsController'

/** Shows above a field whom one might be about to mention in it. */
export function Mentions({ controller, children }: { controller: MentionsController; children: ReactNode }) {
  const { searchResult } = controller
  const isOpen = searchResult.length > 0
  const users = useLastShown(isOpen ? searchResult : undefined) ?? []
  return (
    <div className={styles.mentions}>
      <div
        className={isOpen ? styles.openPanel : styles.panel}
        style={{ height: isOpen ? Math.min(searchResult.length, 3) * 44 : 0 }}
        onTransitionEnd={({ currentTarget, propertyName }) => {
          if (isOpen && propertyName === 'height') currentTarget.scrollIntoView({ block: 'nearest' })
        }}
      >
        <MentionsUsersSearch controller={controller} users={users} />
      </div>
      {children}
    </div>
  )
}
