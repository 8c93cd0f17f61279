/*
 * Checks how a text moves between its stored form, with tokens and a list of ids, and its form in
 * a field, with names and the picked users. The storing tests type and pick, then encode, since
 * the ids show which user a mention kept. The suggestion tests find the query at a cursor and put
 * a picked name in its place.
 */
import { describe, expect, it, test } from 'vitest'
import {
  decodeMentions,
  emptyMentionText,
  encodeMentions,
  findMentionQuery,
  getTextWithMentions,
  insertMention,
  insertReply,
  type MentionText,
  splitMentionsAndLinks,
  suggestedUsers,
  typeText,
} from './mentions'

const user = (id: number, name: string) => ({ id, name })
/**
 * Two users are called Ann Lee and a third name only goes on from there, so tests can tell a pick
 * from a typed name and the longest match from a shorter one.
 */
const ann = user(1, 'Ann Lee')
const annLeeds = user(2, 'Ann Leeds')
const otherAnn = user(3, 'Ann Lee')
const jose = user(4, 'José Ångström')
const mei = user(5, '李 梅')
const oneill = user(6, "Anne-Marie O'Neill")
const users = [ann, annLeeds, otherAnn, jose, mei, oneill]
const nameOf = (id: number) => users.find((known) => known.id === id)?.name

/** Types a text by hand; `|` is the cursor. */
function typed(text: string, before: MentionText = emptyMentionText) {
  const cursor = text.includes('|') ? text.indexOf('|') : text.length
  return { value: typeText(before, text.replace('|', ''), cursor), cursor }
}
/**
 * Without a query each mention goes to the end, followed by a space.
 */
const pick = (before: MentionText, ...picked: typeof users) =>
  picked.reduce((value, next) => insertMention(value, next).value, before)

describe('storing', () => {
  it.each([
    ['@Ann Lee and @ann leeds', '\\{0} and \\{1}', [1, 2]],
    ['@ANN LEEDS, @Ann Lee, @Ann Leeds', '\\{0}, \\{1}, \\{0}', [2, 1]],
    ['(@josé ångström) and @李 梅!', '(\\{0}) and \\{1}!', [4, 5]],
    ["@Anne-Marie O'Neill's boat", "\\{0}'s boat", [6]],
    ['@Ann Leeward, ann@Ann Lee, é@Ann Lee', '@Ann Leeward, ann@Ann Lee, é@Ann Lee', []],
  ])('names typed by hand: %s', (text, stored, mentions) => {
    expect(encodeMentions(typed(text).value, users)).toEqual({ text: stored, mentions })
  })

  it('keeps who was picked among users of the same name', () => {
    const both = pick(emptyMentionText, otherAnn, ann)
    expect(encodeMentions(both, users)).toEqual({ text: '\\{0} \\{1} ', mentions: [3, 1] })

    const later = typed('Row, |@Ann Lee @Ann Lee ', both).value
    expect(encodeMentions(later, users).mentions).toEqual([3, 1])
    // The first is deleted, then the last letter of the second.
    const second = typed('|@Ann Lee ', both).value
    expect(encodeMentions(second, users)).toEqual({ text: '\\{0} ', mentions: [1] })
    expect(encodeMentions(typed('@Ann Le| ', second).value, users)).toEqual({
      text: '@Ann Le ',
      mentions: [],
    })
  })

  it('keeps mentions behind a word that the keyboard corrects', () => {
    // The correction changes only positions 1 to 3, far from the cursor at the end. If the pick
    // were lost, the name would be looked up again and give 1.
    const value = pick(typed('teh crew ').value, otherAnn)
    expect(encodeMentions(typed('the crew @Ann Lee ', value).value, users).mentions).toEqual([3])
  })

  it('gives a stored text back unchanged, also when somebody in it is unknown', () => {
    // User 99 has an id but no name, so the token is kept as a pick; \{7} has no id at all and
    // stays plain text.
    const stored = { text: '\\{0} rows with \\{1}, \\{2} and \\{0}. \\{7}', mentions: [3, 99, 4] }
    const value = decodeMentions(stored, nameOf)
    expect(value.text).toBe('@Ann Lee rows with \\{1}, @José Ångström and @Ann Lee. \\{7}')
    expect(encodeMentions(value, users)).toEqual(stored)
  })
})

test('showing a stored text', () => {
  const text = 'Hi \\{0}, \\{1}\\{2} see club.com/@crew'
  expect(getTextWithMentions([4, 99], text, nameOf)).toBe('Hi @José Ångström, \\{1}\\{2} see club.com/@crew')
  expect(splitMentionsAndLinks('Hi \\{0}, \\{1}\\{2} see https://club.com/@crew', [4, 99], nameOf)).toEqual([
    { text: 'Hi ' },
    { text: '@José Ångström', userId: 4 },
    { text: ', ' },
    { text: ' see ' },
    { text: 'https://club.com/@crew', href: 'https://club.com/@crew' },
  ])
})

describe('suggestions', () => {
  it.each([
    ['@|', '@'],
    ['Hi @|', '@'],
    ['Hi @an|', '@an'],
    ['Hi @an| and the crew', '@an'],
    ['@jos|é row', '@josé'],
    ['@ång|', '@ång'],
    ['@Anne-Marie O|', '@Anne-Marie O'],
    ['@an, @jo|', '@jo'],
    ['@an|, @jo', '@an'],
    ['@Ann Lee and @jo|', '@jo'],
    ['@Ann Lee|', '@Ann Lee'],
    ['@Ann Lee |', undefined],
    ['@ann leeds|', undefined],
    ['coach@an|', undefined],
    ['Hi @zoe|', undefined],
    ['Hi there|', undefined],
  ])('%s asks for %s', (text, query) => {
    const { value, cursor } = typed(text)
    const found = findMentionQuery(value, cursor, users)
    expect(found?.query).toBe(query)
    if (found) expect(value.text.slice(found.start, found.end)).toBe(query)
  })

  it('asks nobody in an empty team', () => expect(findMentionQuery(typed('@').value, 1, [])).toBeUndefined())

  it('lists everybody whose name holds the query, by name', () => {
    // Users of the same name keep the order of the list, as the sort is stable.
    expect(suggestedUsers('@LEE', users)).toEqual([ann, otherAnn, annLeeds])
    expect(suggestedUsers('@', users)).toHaveLength(users.length)
  })

  it('writes the picked name in place of the query', () => {
    const before = pick(emptyMentionText, otherAnn)
    // Typing in front moves the earlier pick along, so user 3 must survive both this and the
    // insertion.
    const { value, cursor } = typed('@jo| rows with @Ann Lee ', before)
    const query = findMentionQuery(value, cursor, users)
    const after = insertMention(value, jose, query)
    expect(after.value.text).toBe('@José Ångström rows with @Ann Lee ')
    expect(after.value.text.slice(0, after.cursor)).toBe('@José Ångström ')
    expect(encodeMentions(after.value, users).mentions).toEqual([4, 3])
  })

  it('makes a reply of what is written, once', () => {
    const begun = insertReply(typed('Well done').value, otherAnn, users)
    expect(begun.text).toBe('@Ann Lee Well done')
    expect(encodeMentions(begun, users).mentions).toEqual([3])
    // A text that is nothing but one mention counts as an unwritten reply, so the second reply
    // replaces it.
    const reply = insertReply(insertReply(emptyMentionText, mei, users), otherAnn, users)
    expect(reply.text).toBe('@Ann Lee ')
    const longer = typed('@Ann Lee well done', reply).value
    // Somebody already mentioned isn't added again: the same object comes back, by which the
    // controller knows that there is nothing to write.
    expect(insertReply(longer, otherAnn, users)).toBe(longer)
  })
})
