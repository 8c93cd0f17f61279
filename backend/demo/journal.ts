import { now } from '../../src/lib/now'
import type { Backend } from '../backend'
import { questions } from '../services/journalQuestions'
import { keepResponse } from '../services/journalResponses'
import { at, when } from './days'
import type { Demo } from './team'

const days = 49

/** How well somebody feels on a day, as the number of the choice from the top: it comes and goes in waves. */
function choiceOn(person: number, day: number, question: number): number {
  const wave = 1.3 + Math.sin(day / 3 + person * 1.7 + question) + ((person + day * 3) % 8 === 0 ? 1 : 0)
  const usual = Math.min(4, Math.max(0, Math.round(wave)))
  // One athlete has been sleeping badly for days, and it shows.
  return person === 4 && day < 6 ? Math.max(usual, question === 1 ? 4 : 3) : usual
}

/** Adds the check-ins of the last seven weeks. One athlete never does any, the others forget them now and then. */
export async function addJournal({ rowing, athletes, member }: Demo, { tables }: Backend) {
  const visitors = [member('athlete'), member('captain'), member('coach')]
  const people = [...athletes, member('coach')]
  for (let day = days; day >= 0; day--)
    for (const [person, one] of people.entries()) {
      const { uid } = one
      const forgets = (person * 5 + day * 3) % 7 === 1 || person === 9
      const time = at(-day, 6, 5 + ((person * 11 + day * 7) % 90))
      // Today is left to whoever tries the app.
      if (forgets || time > now() || (day === 0 && visitors.includes(one))) continue
      await when(time, async () => {
        for (const [index, { id: questionId, choices }] of questions.entries()) {
          const isWin = index > 1
          const place = isWin
            ? Number((person * 3 + day * 2 + index * 7) % 5 > 2)
            : choiceOn(person, day, index)
          const response = choices[place]?.value
          keepResponse(tables, { uid, groupId: rowing.id, questionId, response, timezone: 'UTC' })
        }
      })
    }
}
