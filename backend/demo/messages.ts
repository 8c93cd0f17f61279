/*
 * Fills the demo's chats in two ways. Old small talk is put straight into the messages table,
 * already dated, while the recent conversations go through the Messages and Likes services as the
 * people who say them, with the clock set back by when(). Each conversation finds its chat by a
 * predicate, and say() then posts a message, its likes and its replies, calling itself for the
 * replies. The chats must exist before, since a conversation without one stops the seeding.
 */
import { create } from '@bufbuild/protobuf'
import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import type { Chat } from '../../protocol/gen/halvex/app/v3/chats_pb'
import type { Group } from '../../protocol/gen/halvex/app/v3/groups_pb'
import { Like_Type, Likes } from '../../protocol/gen/halvex/app/v3/likes_pb'
import { MessageSchema, Messages } from '../../protocol/gen/halvex/app/v3/messages_pb'
import { now } from '../../src/lib/now'
import { minute } from '../../src/lib/spans'
import type { Backend } from '../backend'
import { membersOfChat } from '../chats'
import { at, when } from './days'
import { scene } from './scenes'
import type { Demo } from './team'

interface Said {
  /**
   * The full name, as named() looks it up; it has to match somebody in people.ts to the letter,
   * accents and curly apostrophes included.
   */
  readonly by: string
  /** A name in braces is a mention. */
  readonly text?: string
  /**
   * May stand without a text, which then becomes an empty string.
   */
  readonly images?: readonly string[]
  /** How many like it. */
  readonly likes?: number
  /**
   * Posted with the id of this message as replyTo, and at the same demo time, because they are
   * written inside the same call of when().
   */
  readonly replies?: readonly Said[]
}

interface Conversation {
  /**
   * Given to find(), so the first chat of the team that fits is taken, even if several do.
   */
  readonly chat: (chat: Chat) => boolean
  /** It is one of the runners' team. */
  readonly isOfRunners?: boolean
  /** When it began: days from today, hour and minute. */
  readonly on: readonly [number, number, number]
  /**
   * In the order spoken: the place in this list sets the time, four minutes after the line before.
   */
  readonly said: readonly Said[]
}

/**
 * True for a type that is unset or zero, which is how the chat of the whole team is told from the
 * others.
 */
const isTeamChat = ({ type }: Chat) => !type
const isBetweenTwo = ({ users }: Chat) => users.length === 2
/**
 * The name is checked as well, or a named chat that happens to have three users could be taken
 * instead.
 */
const isBetweenThree = ({ users, name }: Chat) => users.length === 3 && !name
const called = (name: string) => (chat: Chat) => chat.name === name
const picture = (...drawn: Parameters<typeof scene>) => `${scene(...drawn)}#river.png`

/** The conversations of the last days, of which everybody was told. */
const conversations: readonly Conversation[] = [
  {
    chat: called('Coaches'),
    on: [-2, 20, 15],
    said: [
      { by: 'Tobias Reuter', text: 'Novices are ready for the eight, I think. Saturday?' },
      { by: 'Maren Holt', text: 'Agreed. {Ines Carvalho}, can you take the launch?', likes: 1 },
      { by: 'Ines Carvalho', text: 'Yes. I’ll bring the spare life jackets.' },
    ],
  },
  {
    chat: called('Coaches & Captains'),
    on: [-6, 19, 30],
    said: [
      { by: 'Jonah Whitfield', text: 'Two novices still need their swim test. Thursday after weights?' },
      { by: 'Maren Holt', text: 'Thursday works. I’ll book a lane.', likes: 1 },
    ],
  },
  {
    chat: isTeamChat,
    isOfRunners: true,
    on: [-2, 20, 5],
    said: [
      {
        by: 'Zoë van der Berg',
        text: 'Headlamps on Wednesday? The path by the mill has no light.',
        likes: 2,
      },
      { by: 'Maren Holt', text: 'Yes, please. I have two to lend.', likes: 1 },
      { by: 'Elif Demir', text: 'One for me! Mine ran out on the last hill 🔦' },
    ],
  },
  {
    chat: called('Supporters'),
    on: [-5, 18, 10],
    said: [
      { by: 'Maren Holt', text: 'Harbor Head is next on the calendar. Who can bring a tent for the finish?' },
      { by: 'Walter Holt', text: 'I can, and the big kettle.', likes: 2 },
      { by: 'Odile Marchand', text: 'Then I bring the flags. We will be heard 📣', likes: 1 },
    ],
  },
  {
    chat: called('Varsity Eight'),
    on: [-1, 19, 40],
    said: [
      { by: 'Jonah Whitfield', text: 'Who has the cox box? It isn’t on its charger.' },
      {
        by: 'Yuki Tanaka',
        text: 'In my bag, sorry! Charging it now.',
        likes: 3,
        replies: [
          {
            by: 'Kwame Mensah',
            text: '{Yuki Tanaka} last time we rowed in silence. It was lovely.',
            likes: 5,
          },
        ],
      },
      { by: 'José Álvarez', text: 'Splits from today: 1:38, 1:37, 1:37, 1:35 🔥', likes: 6 },
    ],
  },
  {
    chat: called('Regatta weekend: trailer, hotel, breakfast'),
    on: [-4, 18, 20],
    said: [
      { by: 'Priya Raman', text: 'Hotel is booked: five rooms, two nights. Who snores?', likes: 2 },
      {
        by: 'Freya Lindqvist',
        text: 'Zoë.',
        replies: [{ by: 'Zoë van der Berg', text: 'Slander!!', likes: 3 }],
      },
      {
        by: 'Jonah Whitfield',
        text: 'The trailer leaves at 14:00 on Friday. Riggers off before that, please.',
      },
    ],
  },
  {
    chat: isBetweenTwo,
    on: [-3, 21, 10],
    said: [
      { by: 'Ann Lee', text: 'My wrist hurts a little since the 2k. Can I skip the weights this week?' },
      { by: 'Maren Holt', text: 'Of course. And show it to somebody, please.', likes: 1 },
      { by: 'Ann Lee', text: 'Thank you 🙏' },
    ],
  },
  {
    chat: isBetweenThree,
    on: [-1, 12, 15],
    said: [
      { by: 'Maren Holt', text: 'Mateo is new, and doesn’t know anybody yet. Who shows him the boathouse?' },
      { by: 'Ann Lee', text: 'I can, after the long row.', likes: 2 },
    ],
  },
  {
    chat: isTeamChat,
    on: [-1, 17, 5],
    said: [
      {
        by: 'Maren Holt',
        text: 'The wind drops by the weekend, so we are on the water again. Who is in for the long row?',
        likes: 8,
        replies: [
          { by: 'Ann Lee', text: 'In!' },
          { by: 'Zoë van der Berg', text: 'In, if somebody gives me a lift from the station' },
          { by: 'Siobhan O’Neil', text: '{Zoë van der Berg} I can, meet me at the bakery?', likes: 1 },
          { by: 'Noah Fischer', text: 'Have an exam, next time' },
        ],
      },
      { by: 'Freya Lindqvist', images: [picture('dusk', 4), picture('dusk', 2)], likes: 9 },
      { by: 'Mateo Rossi', text: 'That light 😍' },
    ],
  },
  {
    chat: isTeamChat,
    on: [-1, 20, 50],
    said: [
      { by: 'Grace Lee', text: 'Parents bring breakfast on Saturday. The list is at example.org/breakfast' },
      { by: 'Jonah Whitfield', text: 'You are the best! 🥐', likes: 4 },
    ],
  },
]

/** Small talk around a training, which comes again and again: each line is by somebody else. */
const smallTalk: readonly (readonly string[])[] = [
  ['Morning! Is the dock icy?', 'A little. Walk, don’t run 🧊', 'Too late'],
  ['Who left a wet sock in the erg room?', 'Which colour?', 'Does it matter??', 'It’s mine, sorry 🙈'],
  ['Steady state today, 3 × 20 minutes at 18', 'Thank you, legs are toast after yesterday'],
  ['Can somebody bring a 10 mm spanner?', 'In the trailer, blue box', 'Found it, thanks!'],
  [
    'New personal best on the 2k!!',
    'What? How much?',
    '7:08.3',
    'Cake! Cake! Cake! 🎂',
    'I’ll bring one on Friday',
  ],
  [
    'The river is very high. We row indoors tonight.',
    'OK',
    '👍',
    'Ergs and music then. Who chooses?',
    'Not Bartholomew',
  ],
  ['Has anybody a spare long-sleeve in M?', 'I have one in L', 'Perfect, it shrinks anyway'],
  ['Great session this morning, everyone. The catches were together for the first time.', '🚣‍♀️🚣🚣‍♂️'],
]

/**
 * The loop below stops before day -2, so this gives 88 days of talk, from -90 to -3. The two days
 * before today are left to the conversations above.
 */
const daysOfTalk = 90

/** Adds the messages of the teams' chats. */
export async function addMessages(
  { rowing, running, crew, named, written }: Demo,
  { tables }: Backend,
): Promise<void> {
  // Reads the table at each call and narrows it to one team, because both teams have a chat that
  // isTeamChat accepts.
  const chatsOf = (team: Group) => tables.chats.all().filter(({ groupId }) => groupId === team.id)
  const chats = chatsOf(rowing)

  // Long ago, and read by everybody: nobody is told of it again.
  const team = chats.find(isTeamChat)
  // Going by people.ts, this leaves out coaches, parents, supporters and the bot, who have no
  // squad, and Mateo, who joined only yesterday and can't have spoken weeks ago.
  const talkers = crew.filter(({ squad }) => squad)
  // Counts on across the days and is not set back, so neighbouring lines have different speakers
  // and the same talk is spoken by others when it returns.
  let speaker = 0
  for (let day = -daysOfTalk; day < -2; day++) {
    // Day -90 gives index 0 and day -82 gives 8 % 8 = 0 again, so each talk comes back after eight
    // days.
    const talk = smallTalk[(day + daysOfTalk) % smallTalk.length] ?? []
    for (const [index, text] of talk.entries()) {
      const id = tables.messages.nextId()
      // Spreads the talks over the day without chance: the hour lies between 6 and 17, and lines
      // are seven minutes apart. Day -90 gives 6 + 90 % 12 = 12 and 90 % 5 = 0, so its lines are
      // at 12:00, 12:07 and 12:14.
      const createdAt = timestampFromMs(at(day, 6 + (-day % 12), 7 * index + (-day % 5)))
      const uid = talkers[speaker++ % talkers.length]?.uid
      tables.messages.put(
        id,
        create(MessageSchema, { id, chatId: team?.id, uid, text, createdAt, updatedAt: createdAt }),
      )
    }
  }

  // Expects the clock to be set by the caller. Each step is awaited, since likes and replies need
  // the id that createMessage returns.
  async function say(
    { by, text = '', images = [], likes = 0, replies = [] }: Said,
    chat: Chat,
    replyTo?: number,
  ) {
    const { id } = await named(by)
      .as(Messages)
      .createMessage({ chatId: chat.id, ...written(text), media: [...images], replyTo })
    const members = new Set(membersOfChat(tables, chat))
    // Only members of the chat may like a message, and not its author. First names are compared,
    // so after a message by Ann Lee the other Ann is passed over too.
    const readers = crew.filter(({ uid, firstName }) => members.has(uid) && firstName !== named(by).firstName)
    // The first readers in the order of crew do the liking, and the number is an upper limit: with
    // 5 asked for and three readers there, it stays at three likes.
    for (const reader of readers.slice(0, likes))
      await reader.as(Likes).createLike({ parentId: id, type: Like_Type.MESSAGE })
    // One after the other, so that replies are created in the order in which they are listed.
    for (const reply of replies) await say(reply, chat, id)
  }

  for (const { chat: isMeant, isOfRunners, on, said } of conversations) {
    const chat = (isOfRunners ? chatsOf(running) : chats).find(isMeant)
    // A chat that was renamed or dropped elsewhere in the demo shows up here at once, rather than
    // as a conversation that is silently absent.
    if (!chat) throw new Error('The demo has no such chat')
    // A talk begun at 20:15 has its third line at 20:15 + 2 × 4 minutes = 20:23. The cap at now()
    // keeps a message out of the future, should a conversation be set for today.
    for (const [index, one] of said.entries())
      await when(Math.min(at(...on) + index * 4 * minute, now()), () => say(one, chat))
  }
}
