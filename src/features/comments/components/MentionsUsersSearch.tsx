import { useEffect, useRef } from 'react'
import { ProfilePicture } from '../../../design/avatars/ProfilePicture'
import styles from './MentionsUsersSearch.module.css'
import type { MentionsController, SearchableUser } from './useMentionsController'

interface MentionsUsersSearchProps {
  controller: MentionsController
  users: readonly SearchableUser[]
}

/** The people who can be mentioned. The focus stays in the text, whose arrow keys choose among them. */
export function MentionsUsersSearch({ controller, users }: MentionsUsersSearchProps) {
  const { activeIndex, listId, optionId, insertMention } = controller
  const active = useRef<HTMLButtonElement>(null)
  useEffect(() => {
    const { current: option } = active
    const list = option?.parentElement
    // Below the one before it, so that those on both sides are in sight.
    if (list && activeIndex >= 0) list.scrollTop = option.offsetTop - option.offsetHeight - 8
  }, [activeIndex])
  return (
    <div id={listId} role="listbox" aria-label="People to mention" className={styles.list}>
      {users.map((user, index) => (
        <button
          key={user.id}
          ref={index === activeIndex ? active : undefined}
          id={optionId(index)}
          type="button"
          role="option"
          tabIndex={-1}
          aria-selected={index === activeIndex}
          className={styles.user}
          onMouseDown={(event) => event.preventDefault()}
          onClick={() => insertMention(user)}
        >
          <span className={styles.picture}>
            <ProfilePicture
              name={user.name}
              imageUrl={user.image}
              radius={12}
              showCoachBanner={user.isCoach}
            />
          </span>
          <span className={styles.name}>{user.name}</span>
        </button>
      ))}
    </div>
  )
}
