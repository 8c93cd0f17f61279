import {
  type Chat,
  isCoachesAndSupportersChat,
  isCoachesChat,
  isLeadershipChat,
  isSupportersChat,
} from '../chat'
import styles from './FirstChatMessage.module.css'

interface Kind {
  readonly is: (chat: Chat) => boolean
  readonly name: string
  readonly people: string
}

/** A chat can be several of these; the first one counts. */
const kinds: readonly Kind[] = [
  {
    is: isCoachesAndSupportersChat,
    name: 'Coaches & Supporters Chat',
    people: 'coaches & supporters',
  },
  { is: isLeadershipChat, name: 'Coaches & Captains chat', people: 'coaches & captains' },
  { is: isCoachesChat, name: 'Coaches chat', people: 'coaches' },
  { is: ({ type }) => type === 'group', name: 'Team Chat', people: 'entire team' },
  { is: isSupportersChat, name: 'Supporters Chat', people: 'supporters' },
]

/** Stands above the first message of the chats that a team has by itself. */
export function FirstChatMessage({ chat }: { chat: Chat }) {
  const kind = kinds.find(({ is }) => is(chat))
  if (!kind) return null
  const { name, people } = kind
  const isTeamChat = chat.type === 'group'
  return (
    <div className={styles.welcome}>
      <h2 className={styles.title}>Welcome!</h2>
      <p>
        The {name} is made for {isTeamChat && 'the '}
        {people} to communicate with each other
        {!isTeamChat && ' privately. The team founder is a coach by default'}.
      </p>
      <p>
        {isTeamChat ? `The ${people} is added ` : `All ${people} are added `}
        <strong>automatically</strong>.
      </p>
    </div>
  )
}
