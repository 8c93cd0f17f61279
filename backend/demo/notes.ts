/*
 * Writes notes about the athlete account through the Notes service, each signed by a coach and
 * dated by when() to 19:20 on its day.
 */
import { Notes } from '../../protocol/gen/halvex/app/v3/notes_pb'
import { at, when } from './days'
import type { Demo } from './team'

/** Coaches’ notes about an athlete, on more than one page; the athlete sees all but the second. */
export async function addNotes({ rowing, crew, member }: Demo): Promise<void> {
  // Goes by position: the first two in people.ts have to stay these two coaches.
  const [maren, tobias] = crew
  // Oldest first, so the notes are also created in the order of their dates.
  const notes = [
    { by: maren, days: -40, note: 'Great first month. Next: keep the outside hand loose at the catch.' },
    {
      by: tobias,
      days: -26,
      note: 'Talk to her parents before we move her up to the first eight.',
      isCoachOnly: true,
    },
    { by: tobias, days: -19, note: 'Steady 2:04 for 3 × 20 min, heart rate well below the threshold.' },
    {
      by: maren,
      days: -6,
      note: 'Video review: the slide comes forward too early in the last 500 m, and the boat stops at the catch.\n\nThree things for the next two weeks:\n1. Pause drills at hands away\n2. Half-slide rowing, ten minutes in every warm-up\n3. Count to two on the recovery, whatever the rate',
    },
    { by: maren, days: -1, note: 'Ready for the single trials.' },
  ]
  const { uid: userId } = member('athlete')
  for (const { by, days, note, isCoachOnly = false } of notes)
    await when(at(days, 19, 20), async () => {
      // Were one of the two absent from crew, their notes would be skipped without an error.
      await by?.as(Notes).createNote({ groupId: rowing.id, userId, note, isCoachOnly })
    })
}
