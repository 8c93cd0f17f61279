import { expect, test } from 'vitest'
import { journalRows, sortRows } from './checkInRows'
import { checkInCards, checkInPages, type JournalQuestion, type JournalResponse, wellnessOn } from './journal'

const question = (id: number, questionType: JournalQuestion['questionType'], text = `Q${id}`) => ({
  id,
  question: text,
  questionType,
  choices: [1, 0.75, 0.5].map((value) => ({ value, title: `t${value}`, emoji: '🙂' })),
  createdAt: id,
  updatedAt: id,
})
const mood = question(1, 'mood')
const sleep = question(2, 'sleep')
const wins = [
  question(7, 'win', 'Ate well'),
  question(9, 'win', 'Stretched'),
  question(10, 'win', 'Slept in'),
]
const responseOf = (uid: number, day: number, questionId: number, response: number): JournalResponse => {
  const createdAt = new Date(2027, 0, day, 8).getTime()
  return { id: 0, uid, questionId, response, date: `2027-01-0${day}`, createdAt, updatedAt: createdAt }
}

test('all wins share the last page of a check-in; each of its choices belongs to a question of its own', () => {
  const pages = checkInPages([...wins, mood, sleep])
  expect(pages.map(({ id }) => id)).toEqual([1, 2, -1])
  expect(pages[2]?.question).toBe('How did you win yesterday?')
  expect(pages[2]?.choices.map(({ questionId, title, value }) => [questionId, title, value])).toEqual([
    [7, 'Ate well', 1],
    [9, 'Stretched', 1],
    [10, 'Slept in', 1],
  ])
  expect(checkInPages([mood, { ...question(7, 'win'), choices: [] }])).toEqual([mood])
})

test.each([
  ['two wins', [mood, ...wins.slice(1)], [1]],
  ['wins alone', wins, []],
  ['three wins and another question', [sleep, ...wins], [2, -1]],
])('the small check-in asks about %s only where it is worth a card', (_, questions, cards) => {
  expect(checkInCards(questions).map(({ id }) => id)).toEqual(cards)
})

test('a row has the last responses of one person and day', () => {
  const responses = [
    responseOf(1, 5, 1, 0.5),
    responseOf(1, 5, 1, 0.3),
    responseOf(1, 5, 7, 1),
    responseOf(1, 5, 9, 0),
    responseOf(2, 5, 99, 1),
    responseOf(2, 4, 2, 1),
    responseOf(3, 4, 9, 0),
  ]
  const rows = journalRows(responses, [mood, sleep, ...wins])
  expect(rows.map(({ uid, mood, sleep, wins }) => [uid, mood?.display, sleep?.display, wins])).toEqual([
    [1, 'N/A', undefined, ['Ate well']],
    [2, undefined, 't1', []],
    [3, undefined, undefined, []],
  ])
  const order = (column: 'date' | 'mood', isAscending: boolean) =>
    sortRows(rows, { column, isAscending }).map(({ uid }) => uid)
  expect(order('date', true)).toEqual([2, 3, 1])
  expect(order('mood', true)).toEqual([2, 3, 1])
  expect(order('mood', false)[0]).toBe(1)
})

test('how somebody felt on a day is what they picked last', () => {
  const responses = [responseOf(1, 5, 1, 0.5), responseOf(1, 5, 1, 1), responseOf(1, 4, 2, 1)]
  expect(wellnessOn('2027-01-05', [mood, sleep], responses)).toEqual({
    mood: mood.choices[0],
    sleep: undefined,
  })
})
