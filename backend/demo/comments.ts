import { create } from '@bufbuild/protobuf'
import { timestampFromMs, timestampMs } from '@bufbuild/protobuf/wkt'
import { type Announcement, Announcement_Type } from '../../protocol/gen/halvex/app/v3/announcements_pb'
import { Comments } from '../../protocol/gen/halvex/app/v3/comments_pb'
import { Like_Type, LikeSchema, Likes } from '../../protocol/gen/halvex/app/v3/likes_pb'
import { MembershipRole } from '../../protocol/gen/halvex/app/v3/memberships_pb'
import { now } from '../../src/lib/now'
import { minute } from '../../src/lib/spans'
import type { Backend } from '../backend'
import { at, when } from './days'
import { scene } from './scenes'
import type { Demo } from './team'

interface Said {
  readonly by: string
  /** A name in braces is a mention. */
  readonly text?: string
  readonly image?: string
  /** How many like it. */
  readonly likes?: number
  readonly replies?: readonly Said[]
}

/** The comments below workouts, in turn. */
const praise: readonly Said[] = [
  { by: 'Maren Holt', text: 'Look at that split! 💪', likes: 2 },
  { by: 'Jonah Whitfield', text: 'Save some of that for Saturday.', likes: 1 },
  { by: 'Siobhan O’Neil', text: 'Same time tomorrow?' },
  { by: 'Tobias Reuter', text: 'Nice and steady. Keep the rate down next time.', likes: 3 },
]

/** People were told of these last ones. Older hearts go straight into the table, so that the demo starts quickly. */
const toldDays = 10

/** The comments below some posts, by their titles. */
const conversations: Readonly<Record<string, readonly Said[]>> = {
  'Welcome to the new season 🚣': [
    {
      by: 'Zoë van der Berg',
      text: 'So ready! Is there still room in the novice eight for a friend?',
      likes: 3,
    },
    {
      by: 'Grace Lee',
      text: 'Best of luck to everybody. I will bring the thermos flasks.',
      likes: 6,
      replies: [{ by: 'Zoë van der Berg', text: '{Grace Lee} the one with ginger, please! 🫖', likes: 2 }],
    },
  ],
  'Safety first: cold water rules': [
    {
      by: 'Zoë van der Berg',
      text: 'Is there a life jacket that fits under my jacket?',
      replies: [
        { by: 'Tobias Reuter', text: 'In the grey box below the stairs.', likes: 1 },
        { by: 'Zoë van der Berg', text: 'Found it, thank you!' },
      ],
    },
  ],
  'Has anybody seen my blue seat pad?': [
    {
      by: 'Jonah Whitfield',
      text: 'There is one drying over the heater in the boathouse.',
      likes: 2,
      replies: [
        { by: 'Zoë van der Berg', text: '{Jonah Whitfield} that’s it, you hero! 🍌🍞', likes: 4 },
        { by: 'Priya Raman', text: 'I found it too. Half the banana bread, please.', likes: 7 },
      ],
    },
  ],
  'Filmed from the launch': [
    { by: 'Zoë van der Berg', text: 'I have watched it ten times now. That second length!', likes: 5 },
    {
      by: 'Zoë van der Berg',
      text: 'And who is going to steer next time? I bake for whoever can.',
      likes: 7,
    },
  ],
  'Head of the River: third out of 24!': [
    { by: 'Maren Holt', text: 'So proud of this crew. {Yuki Tanaka}, that line! 👏', likes: 11 },
    {
      by: 'Grace Lee',
      text: 'We could hear you from the bridge. Does anybody have more photos?',
      likes: 2,
      replies: [{ by: 'Priya Raman', image: `${scene('morning', 8)}#finish.png`, likes: 5 }],
    },
    { by: 'Ann Lee', text: 'My legs still hurt.', likes: 9 },
    { by: 'Mateo Rossi', text: 'All results once more, with splits: https://example.org/results/splits' },
  ],
  'First time out in the single!': [
    { by: 'Tobias Reuter', text: 'Twice, {Ann Lee}. But the second one had style.', likes: 12 },
    { by: 'Freya Lindqvist', text: 'Welcome to the club of the wet socks!', likes: 3 },
  ],
  'This week on the water': [
    {
      by: 'Freya Lindqvist',
      text: 'Is Wednesday at the lower dock or at the upper one?',
      replies: [{ by: 'Maren Holt', text: 'Upper one. The lower one is being painted.', likes: 3 }],
    },
  ],
  'This is why we get up at five ☀️': [
    { by: 'Siobhan O’Neil', text: 'Worth every minute of missing sleep 😍', likes: 5 },
    { by: 'Grace Lee', text: 'I’ll have this one printed for the boathouse.', likes: 4 },
  ],
  'Catches, lightweight four': [
    { by: 'Freya Lindqvist', text: 'Mine wait for the others, I see it now. Again on Saturday?', likes: 3 },
  ],
  'Who can cox the men’s four?': [
    { by: 'Yuki Tanaka', text: 'I can! Chocolate croissant, please.', likes: 4 },
  ],
}

/** Adds the rowing team's comments and likes. */
export async function addComments(
  { rowing, crew, named, written }: Demo,
  { tables }: Backend,
): Promise<void> {
  const people = crew.filter(({ role }) => role !== MembershipRole.BOT && role !== MembershipRole.SUPPORTER)

  /** The first ones in an order that differs from item to item. */
  async function like(type: Like_Type, parentId: number | undefined, count = 0) {
    const start = (parentId ?? 0) * 5
    for (let index = 0; index < count; index++)
      await people[(start + index * 3) % people.length]?.as(Likes).createLike({ parentId, type })
  }

  function likeUnseen(parentId: number, count: number) {
    const createdAt = timestampFromMs(now())
    for (let index = 0; index < count; index++) {
      const id = tables.likes.nextId()
      const { uid } = people[(parentId * 5 + index * 3) % people.length] ?? {}
      const like = { id, uid, parentId, type: Like_Type.ANNOUNCEMENT, createdAt, updatedAt: createdAt }
      tables.likes.put(id, create(LikeSchema, like))
    }
  }

  async function say(post: Announcement, said: readonly Said[], from: number, replyTo?: number) {
    const step = Math.floor(Math.min(47 * minute, (now() - from) / (said.length + 1)))
    for (const [index, { by, text, image, likes, replies = [] }] of said.entries()) {
      const time = from + (index + 1) * step
      const { id } = await when(time, async () => {
        const comment = await named(by)
          .as(Comments)
          .createComment({ announcementId: post.id, ...written(text ?? ''), image, replyTo })
        await like(Like_Type.COMMENT, comment.id, likes)
        return comment
      })
      await say(post, replies, time, id)
    }
  }

  for (const post of tables.announcements.all()) {
    if (post.groupId !== rowing.id || !post.createdAt) continue
    const { id = 0, type, message = '' } = post
    const time = timestampMs(post.createdAt)
    const isWorkout = type === Announcement_Type.WORKOUT
    if (isWorkout && time < at(-toldDays)) {
      await when(time, async () => likeUnseen(id, (id * 7) % 6))
      continue
    }
    const said = isWorkout ? praise.slice(id % 16, (id % 16) + 1) : conversations[message]
    // What somebody has written gets some hearts in any case.
    const hearts = isWorkout ? (id * 7) % 6 : 4 + ((id * 7) % 9)
    await when(time, () => like(Like_Type.ANNOUNCEMENT, id, hearts))
    await say(post, said ?? [], time)
  }
}
