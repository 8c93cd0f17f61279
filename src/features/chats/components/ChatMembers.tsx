import Button from '@mui/material/Button'
import Skeleton from '@mui/material/Skeleton'
import type { ReactNode } from 'react'
import { GroupedVirtuoso } from 'react-virtuoso'
import { InviteIcon } from '../../../design/icons'
import { HXBadge } from '../../../design/views/HXBadge'
import { HXFailedState } from '../../../design/views/HXFailedState'
import { useNavigation } from '../../../navigation'
import { useAppSelector } from '../../../store/hooks'
import { selectRole } from '../../memberships/membershipsSelectors'
import { ProfileRoute } from '../../profile/profileRoutes'
import { useLoadedMembers, useMembers } from '../../users/useMembers'
import { compareUsers, isAthlete, isCaptain, isCoach, isSupporter, type User } from '../../users/user'
import { type Chat, hasMinimumMembers } from '../chat'
import { AddChatMembersRoute } from '../chatsRoutes'
import { selectChatUsers } from '../chatsSelectors'
import styles from './ChatMembers.module.css'
import { ChatMemberTile } from './ChatMemberTile'
import { useRemoval } from './useRemoval'

const tables = [
  { title: 'Athlete', isIn: isAthlete },
  { title: 'Coach', isIn: isCoach },
  { title: 'Supporter', isIn: isSupporter },
]

/** Who is in a chat, by role, below what else there is to say of it; and the way out of it. */
export function ChatMembers({ chat, children }: { chat: Chat; children: ReactNode }) {
  const { id: chatId, groupId, type } = chat
  const navigate = useNavigation()
  const isKnown = useMembers(groupId)
  const users = useAppSelector((state) => selectChatUsers(state, chatId))
  const currentUserId = useAppSelector(({ auth }) => auth.userId ?? 0)
  const isCoaching = useAppSelector(selectRole) === 'coach'
  const { remove, leave } = useRemoval(chat)

  const shown = tables
    .map(({ title, isIn }) => ({
      title,
      users: users.filter((user) => isIn(user, groupId)).sort(compareUsers),
    }))
    .filter((table) => table.users.length > 0)
  const rows = shown.flatMap((table) => table.users.map((user, index) => ({ user, index })))
  const canGo = type === 'user' && !hasMinimumMembers(chat)
  const canBeRemoved = (user: User) => canGo && isCoaching && !isCoach(user, groupId)

  const header = (
    <div className={styles.column}>
      {children}
      <h3 className={styles.header}>
        Members
        {type === 'user' && (
          <Button
            startIcon={<InviteIcon />}
            onClick={() => void navigate.push(AddChatMembersRoute, { chatId })}
          >
            Add Members
          </Button>
        )}
      </h3>
    </div>
  )
  const footer = (
    <div className={styles.column}>
      {!isKnown && <Unknown groupId={groupId} />}
      {canGo && !isCoaching && (
        <Button className={styles.leave} color="error" onClick={() => void leave(currentUserId)}>
          Leave Chat
        </Button>
      )}
    </div>
  )

  return (
    <GroupedVirtuoso
      className={styles.list}
      context={{ header, footer }}
      components={parts}
      groupCounts={isKnown ? shown.map((table) => table.users.length) : []}
      groupContent={(index) => (
        // The one that sticks to the top comes before all other headings.
        <h2 className={styles.role}>
          {shown[index]?.title}
          <HXBadge>{shown[index]?.users.length}</HXBadge>
        </h2>
      )}
      itemContent={(position) => {
        const row = rows[position]
        if (!row) return null
        const { user, index } = row
        return (
          <div className={styles.column}>
            <ChatMemberTile
              user={user}
              isCaptain={isCaptain(user, groupId)}
              isTinted={index % 2 === 1}
              onTap={() => void navigate.push(ProfileRoute, { userId: user.id })}
              onRemove={canBeRemoved(user) ? () => void remove(user) : undefined}
            />
          </div>
        )
      }}
    />
  )
}

interface Around {
  readonly header: ReactNode
  readonly footer: ReactNode
}

const parts = {
  Header: ({ context }: { context?: Around }) => context?.header,
  Footer: ({ context }: { context?: Around }) => context?.footer,
}

/** Stands in for the members until they are loaded. */
function Unknown({ groupId }: { groupId: number }) {
  const { failure, reload } = useLoadedMembers(groupId)
  if (failure) return <HXFailedState message={failure.message} onRetry={reload} />
  return Array.from({ length: 10 }, (_, index) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: they are all alike
    <div key={index} className={styles.placeholder}>
      <Skeleton variant="circular" width={32} height={32} />
      <Skeleton width="50%" />
    </div>
  ))
}
