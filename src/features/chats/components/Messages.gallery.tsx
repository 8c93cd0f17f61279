import { useState } from 'react'
import { Sample } from '../../../design/gallery/Sample'
import { now } from '../../../lib/now'
import {
  HXCommentMessageTile,
  type HXCommentMessageTileProps,
} from '../../comments/components/HXCommentMessageTile'
import { HXTagField } from '../../users/components/HXTagField'
import { partialUser } from '../../users/user'
import { FirstChatMessage } from './FirstChatMessage'
import { InfoMessageTile } from './InfoMessageTile'

const nothing = () => {}
const picture = (color: string) =>
  `data:image/svg+xml,${encodeURIComponent(`<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 4 3"><path fill="${color}" d="M0 0h4v3H0z"/></svg>`)}#river.png`

function Tile({ text = '', ...changes }: Partial<HXCommentMessageTileProps> & { text?: string }) {
  const [liked, setLiked] = useState(false)
  return (
    <HXCommentMessageTile
      itemLabel="Message"
      author={{ name: 'Anna Lee Brook', isCoach: false }}
      createdAt={now()}
      liked={liked}
      likeCount={Number(liked)}
      isReply={false}
      isPending={false}
      isEditing={false}
      media={[]}
      onMediaTap={nothing}
      onAuthorTap={nothing}
      onLike={() => setLiked(!liked)}
      onShowLikes={nothing}
      onReply={nothing}
      onOptions={nothing}
      {...changes}
    >
      {text}
    </HXCommentMessageTile>
  )
}

function Tags() {
  const [query, setQuery] = useState('')
  const [users, setUsers] = useState(
    ['Anna Lee', 'Bartholomew Featherstonehaugh', 'Émile Öst'].map((firstName, id) => ({
      ...partialUser({ uid: firstName }),
      id,
      firstName,
      lastName: '',
    })),
  )
  return (
    <HXTagField
      label="To: "
      value={query}
      onChanged={setQuery}
      selectedUsers={users}
      onRemove={(removed) => setUsers(users.filter((user) => user !== removed))}
    />
  )
}

const chat = {
  id: 1,
  groupId: 1,
  type: 'group',
  users: [],
  roles: [],
  createdAt: 0,
  updatedAt: 0,
  unreadNotificationsCount: 0,
} as const

const line = {
  id: 1,
  chatId: 1,
  uid: 1,
  text: 'added Émile Öst',
  media: [],
  mentions: [],
  liked: false,
  likeCount: 2,
  createdAt: 0,
  updatedAt: 0,
  isRemoved: false,
} as const

export default function Messages() {
  return (
    <>
      <Sample name="A thread" width={390}>
        <div style={{ width: '100%' }}>
          <FirstChatMessage chat={chat} />
          <InfoMessageTile
            message={line}
            infoType="userAdded"
            name="Ben Ford"
            onUserTap={nothing}
            onLike={nothing}
            onShowLikes={nothing}
          />
          <Tile text="Who is in?" author={{ name: 'Ben Ford', isCoach: true }} />
          <Tile text="Me, with a long answer that takes more than one line." isReply />
          <Tile media={['#0099BA', '#F9A61A', '#22A18B', '#8100B4'].map(picture)} />
          <Tile media={['https://files.test/Plan.pdf', picture('#0099BA')]} />
          <Tile text="On its way" isPending />
          <Tile text="Lost on the way" onRetry={nothing} onDiscard={nothing} />
          <Tile text="Being changed" isEditing />
          <Tile text="This message was deleted" isRemoved />
        </div>
      </Sample>
      <Sample name="People who were chosen" width={390}>
        <Tags />
      </Sample>
    </>
  )
}
