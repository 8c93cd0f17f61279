import { Announcement_Type, Announcements } from '../../protocol/gen/halvex/app/v3/announcements_pb'
import { at, lately, monday, when } from './days'
import { scene } from './scenes'
import type { Demo } from './team'
import { rowingVideo } from './video'

interface Post {
  readonly by: string
  readonly time: number
  readonly message?: string
  /** A name in braces is a mention. */
  readonly details?: string
  readonly images?: readonly string[]
  /** Who is tagged in the video; makes it one. */
  readonly tags?: readonly string[]
}

/** The posts of the demo team. One has all that can make a card burst. */
const posts = (): readonly Post[] => [
  {
    by: 'Maren Holt',
    time: at(-27, 18, 5),
    message: 'Welcome to the new season 🚣',
    details:
      'Boats are rigged, the ergs are oiled, and the coffee machine works again. Bring a friend to the open morning on Saturday: everybody starts as a novice.',
    images: [scene('dawn', 8)],
  },
  {
    by: 'Tobias Reuter',
    time: at(-20, 7, 40),
    message: 'Safety first: cold water rules',
    details:
      'Below 10 °C we only go out with the launch beside us. The whole list is here: https://example.org/cold-water\n\nAsk me or {Ines Carvalho} before you take out a single.',
  },
  {
    by: 'Zoë van der Berg',
    time: at(-16, 20, 12),
    message: 'Has anybody seen my blue seat pad?',
    details: 'I left it in the double after Tuesday’s session. Reward: one home-made banana bread.',
  },
  {
    by: 'Ann Lee',
    time: at(-12, 18, 30),
    message: 'Filmed from the launch',
    details: 'Our first outing as a four. The rhythm comes, the steering doesn’t.',
    tags: ['Ann Lee', 'Siobhan O’Neil', 'José Álvarez', 'Kwame Mensah'],
  },
  {
    by: 'Ines Carvalho',
    time: at(-9, 16, 45),
    message: 'Head of the River: third out of 24!',
    details:
      'The eight started 11th and passed eight crews. {Yuki Tanaka} steered the line of the day through the second bridge, and the last 500 m were the fastest of the whole field.\n\nFull results: https://example.org/results',
    images: [scene('morning', 8), scene('morning', 4), scene('dusk', 2)],
  },
  {
    by: 'Grace Lee',
    time: at(-7, 12, 0),
    message: 'Cake stall at the regatta',
    details: 'Parents, we still need three cakes and somebody with a folding table.',
  },
  {
    by: 'Ann Lee',
    time: at(-5, 8, 20),
    message: 'First time out in the single!',
    details: 'Only fell in once. Thank you for the patience, {Tobias Reuter}.',
    images: [scene('dusk', 1)],
  },
  {
    by: 'Maren Holt',
    time: at(-4, 17, 15),
    message: 'The same four, a week later',
    details:
      '{Ann Lee}, compare your recovery with that of the first video. That is what patience looks like.',
    tags: ['Ann Lee', 'Siobhan O’Neil', 'José Álvarez', 'Kwame Mensah'],
  },
  {
    by: 'Bartholomew Featherstonehaugh',
    time: at(-3, 22, 58),
    message: 'A very long title for a very short question about the trailer for next weekend??',
    details: `${'Does the trailer leave on Friday or on Saturday? I have asked {Maren Holt}, {Tobias Reuter}, {Ines Carvalho} and {Jonah Whitfield}, and got five answers. '.repeat(3)}\n\nhttps://www.example.org/${'trailer-'.repeat(14)}plan`,
    images: [scene('morning', 2)],
  },
  {
    by: 'Maren Holt',
    time: at(monday() - 1, 17, 30),
    message: 'This week on the water',
    details:
      'Mon: 3 × 20 min steady, rate 18\nWed: starts and pieces with {Yuki Tanaka} and {Mary Jane Watts}\nFri: small boats, everybody sculls\nSat: long row to the lock and back\n\nPlease answer for the whole week until tonight, so that I can make the line-ups.',
  },
  {
    by: 'Maren Holt',
    time: at(-1, 17, 10),
    message: 'Who can cox the men’s four?',
    details: 'Nobody has the rudder at the next practice. I bring the croissants.',
  },
  {
    by: 'Jonah Whitfield',
    time: at(-1, 16, 20),
    message: 'Catches, lightweight four',
    details: 'Watch how long the blades hang before they go in. {Priya Raman}, yours is the one to copy.',
    tags: ['Priya Raman', 'Freya Lindqvist', 'Zoë van der Berg'],
  },
  {
    by: 'Ines Carvalho',
    time: lately(35),
    message: 'This is why we get up at five ☀️',
    details: 'The whole lake to ourselves, and the eight ran like on rails.',
    images: [scene('dawn', 8)],
  },
]

/** Adds the rowing team's posts of the last weeks. */
export async function addAnnouncements({ rowing, running, member, named, written }: Demo): Promise<void> {
  for (const post of posts().toSorted((one, other) => one.time - other.time)) {
    const { by, time, message, details = '', images = [], tags } = post
    const { text, mentions } = written(details)
    await when(time, () =>
      named(by)
        .as(Announcements)
        .createAnnouncement({
          groupId: rowing.id,
          message,
          details: text || undefined,
          mentions,
          type: tags ? Announcement_Type.VIDEO : Announcement_Type.PLAIN,
          content: tags
            ? {
                case: 'video',
                value: {
                  video: rowingVideo,
                  thumbnail: scene('morning', 4),
                  isMuted: true,
                  tags: tags.map((name) => named(name).uid),
                  length: 4000,
                },
              }
            : { case: 'plain', value: { images: [...images] } },
        }),
    )
  }

  await when(at(-2, 19), () =>
    member('coach')
      .as(Announcements)
      .createAnnouncement({
        groupId: running.id,
        message: 'Hill repeats moved to Wednesday',
        type: Announcement_Type.PLAIN,
        content: { case: 'plain', value: {} },
      }),
  )
}
