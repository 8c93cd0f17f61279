import { splitLinks, type TextPart } from '../../lib/links'

// Texts with mentions are stored with a token in the place of each: \{0} is the first user in the list of ids
// that goes with the text. A field shows "@" and the name instead, and remembers who was picked.

export interface MentionableUser {
  readonly id: number
  readonly name: string
}

/** Gives nothing for a user who isn't loaded. */
export type NameOf = (userId: number) => string | undefined

export interface StoredText {
  readonly text: string
  readonly mentions: readonly number[]
}

interface Mention {
  readonly userId: number
  readonly start: number
  readonly end: number
}

/** The content of a text field. `picked` keeps apart users of the same name. */
export interface MentionText {
  readonly text: string
  readonly picked: readonly Mention[]
}

export const emptyMentionText: MentionText = { text: '', picked: [] }

const tokenPattern = /\\\{(\d+)\}/g
const wordCharacter = '[\\p{L}\\p{M}\\p{N}_]'
const startsWithWord = new RegExp(`^${wordCharacter}`, 'u')
// Names also hold hyphens, apostrophes and points.
const nameCharacters = "[\\p{L}\\p{M}\\p{N}_'’.-]*"
const nameWord = `${wordCharacter}${nameCharacters}`
const wordRest = new RegExp(`^${nameCharacters}`, 'u')
const mentionStart = new RegExp(`(?<!${wordCharacter})@`, 'gu')

// Showing

/** The text with names; a mention of somebody unknown stays a token. */
export function getTextWithMentions(mentions: readonly number[], text: string, nameOf: NameOf): string {
  return text.replace(tokenPattern, (token, index) => {
    const name = nameOfToken(index, mentions, nameOf)
    return name === undefined ? token : `@${name}`
  })
}

interface MentionPart extends TextPart {
  readonly userId?: number
}

/** The text as plain stretches, links and mentions; a mention of somebody unknown is left out. */
export function splitMentionsAndLinks(
  text: string,
  mentions: readonly number[],
  nameOf: NameOf,
): MentionPart[] {
  const parts: MentionPart[] = []
  let position = 0
  for (const { 0: token, 1: index, index: start } of text.matchAll(tokenPattern)) {
    parts.push(...splitLinks(text.slice(position, start)))
    const name = nameOfToken(index, mentions, nameOf)
    if (name !== undefined) parts.push({ text: `@${name}`, userId: mentions[Number(index)] })
    position = start + token.length
  }
  return [...parts, ...splitLinks(text.slice(position))]
}

function nameOfToken(index: string | undefined, mentions: readonly number[], nameOf: NameOf) {
  const userId = mentions[Number(index)]
  return userId === undefined ? undefined : nameOf(userId)
}

/** Whether a text says more than whom it is for. */
export const hasWords = ({ text }: StoredText): boolean => text.replace(tokenPattern, '').trim() !== ''

// Storing

/** Numbers the mentioned users in the order in which they first appear. */
export function encodeMentions(value: MentionText, users: readonly MentionableUser[]): StoredText {
  const mentions: number[] = []
  let text = ''
  let position = 0
  for (const { userId, start, end } of findMentions(value, users)) {
    if (!mentions.includes(userId)) mentions.push(userId)
    text += `${value.text.slice(position, start)}\\{${mentions.indexOf(userId)}}`
    position = end
  }
  return { text: text + value.text.slice(position), mentions }
}

/** A stored text for editing. Somebody unknown stays a token there, but also stays mentioned. */
export function decodeMentions({ text, mentions }: StoredText, nameOf: NameOf): MentionText {
  const picked: Mention[] = []
  let shown = ''
  let position = 0
  for (const { 0: token, 1: index, index: start } of text.matchAll(tokenPattern)) {
    shown += text.slice(position, start)
    const name = nameOfToken(index, mentions, nameOf)
    const mention = name === undefined ? token : `@${name}`
    const userId = mentions[Number(index)]
    if (userId !== undefined) picked.push({ userId, start: shown.length, end: shown.length + mention.length })
    shown += mention
    position = start + token.length
  }
  return { text: shown + text.slice(position), picked }
}

/** All complete mentions in order: the picked ones, and names typed by hand in any letter case. */
export function findMentions({ text, picked }: MentionText, users: readonly MentionableUser[]): Mention[] {
  const typed: Mention[] = []
  for (const { index: start } of text.matchAll(mentionStart)) {
    if (picked.some((mention) => mention.start <= start && start < mention.end)) continue
    const user = longestNameAt(text, start + 1, users)
    if (user) typed.push({ userId: user.id, start, end: start + 1 + user.name.length })
  }
  return [...picked, ...typed].sort((a, b) => a.start - b.start)
}

function longestNameAt(text: string, start: number, users: readonly MentionableUser[]) {
  let longest: MentionableUser | undefined
  for (const user of users) {
    const end = start + user.name.length
    if (user.name.length <= (longest?.name.length ?? 0)) continue
    if (text.slice(start, end).toLowerCase() !== user.name.toLowerCase()) continue
    if (!startsWithWord.test(text.slice(end))) longest = user
  }
  return longest
}

// Typing

/** The content of the field after somebody typed, pasted or deleted; `cursor` is where the cursor stands since. */
export function typeText(value: MentionText, text: string, cursor: number): MentionText {
  const old = value.text
  const shorter = Math.min(old.length, text.length)
  let kept = 0
  const keepEnd = (most: number) => {
    while (kept < most && old.at(-1 - kept) === text.at(-1 - kept)) kept++
  }
  // The text after the cursor is as it was. This tells which of two equal mentions went.
  keepEnd(Math.min(shorter, text.length - cursor))
  let start = 0
  while (start < shorter - kept && old[start] === text[start]) start++
  // A spelling corrector changes words far before the cursor.
  keepEnd(shorter - start)
  return { text, picked: movePicked(value, start, old.length - kept, text.length) }
}

/** The mentions that a change of the text between `start` and `end` leaves whole. */
function movePicked({ text, picked }: MentionText, start: number, end: number, newLength: number): Mention[] {
  const moved = newLength - text.length
  return picked.flatMap((mention) => {
    if (mention.end <= start) return mention
    if (mention.start < end) return []
    return { ...mention, start: mention.start + moved, end: mention.end + moved }
  })
}

interface MentionQuery {
  /** With its "@". */
  readonly query: string
  readonly start: number
  readonly end: number
}

/** The mention being typed, for which `suggestedUsers` has suggestions; the nearest to the cursor if several. */
export function findMentionQuery(
  value: MentionText,
  cursor: number,
  searchable: readonly MentionableUser[],
): MentionQuery | undefined {
  const { text } = value
  if (searchable.length === 0) return undefined
  if (text[cursor - 1] === '@' && !startsWithWord.test(text.slice(cursor))) {
    return { query: '@', start: cursor - 1, end: cursor }
  }
  const names = searchable.map((user) => user.name.toLowerCase())
  const words = Math.max(...names.map((name) => name.split(' ').length))
  const typing = new RegExp(`${mentionStart.source}${nameWord}(?:\\s${nameWord}){0,${words - 1}}`, 'gu')
  // "@Ann" may yet become "@Ann Lee", unless she was picked.
  const isOpen = (mention: Mention) => {
    const typed = text.slice(mention.start + 1, cursor).toLowerCase()
    const length = mention.end - mention.start - 1
    const fits = (name: string) => name.length > length && name.startsWith(typed)
    return mention.end <= cursor && !value.picked.includes(mention) && names.some(fits)
  }
  const complete = findMentions(value, searchable).filter((mention) => !isOpen(mention))

  let nearest: MentionQuery | undefined
  let distance = Number.POSITIVE_INFINITY
  for (const { 0: match, index: start } of text.matchAll(typing)) {
    if (complete.some((mention) => mention.start <= start && start < mention.end)) continue
    const end = start + match.length
    const away = Math.abs(Math.trunc((start + end) / 2) - cursor)
    if (away >= distance) continue
    distance = away
    // Words after the cursor's own were there before and belong to the sentence.
    const typedEnd = start < cursor && cursor < end ? cursor + restOfWord(text.slice(cursor)) : end
    nearest = { query: text.slice(start, typedEnd), start, end: typedEnd }
  }
  const [firstWord = ''] = nearest?.query.slice(1).toLowerCase().split(' ') ?? []
  return names.some((name) => name.includes(firstWord)) ? nearest : undefined
}

const restOfWord = (text: string) => wordRest.exec(text)?.[0].length ?? 0

/** The suggestions for a query, by name. */
export function suggestedUsers<User extends MentionableUser>(
  query: string,
  searchable: readonly User[],
): User[] {
  const typed = query.slice(query.lastIndexOf('@') + 1).toLowerCase()
  return searchable
    .filter((user) => user.name.toLowerCase().includes(typed))
    .sort((a, b) => (a.name < b.name ? -1 : a.name > b.name ? 1 : 0))
}

/** Writes a mention and a space in place of the query, or at the end; the cursor belongs behind them. */
export function insertMention(
  value: MentionText,
  user: MentionableUser,
  { start, end }: { start: number; end: number } = { start: value.text.length, end: value.text.length },
): { value: MentionText; cursor: number } {
  const mention = `@${user.name}`
  const before = value.text.slice(0, start)
  const after = value.text.slice(end).replace(/^ +/, '')
  const text = `${before}${mention} ${after}`
  const mentionEnd = start + mention.length
  const picked = [
    ...movePicked(value, start, value.text.length - after.length, text.length),
    { userId: user.id, start, end: mentionEnd },
  ]
  return { value: { text, picked: picked.sort((a, b) => a.start - b.start) }, cursor: mentionEnd + 1 }
}

/** Makes a text a reply to somebody, whom it then mentions first. */
export function insertReply(
  value: MentionText,
  user: MentionableUser,
  users: readonly MentionableUser[],
): MentionText {
  const mentions = findMentions(value, users)
  if (mentions.some(({ userId }) => userId === user.id)) return value
  // A mention by itself is from another reply, in which nothing was written yet.
  const [only] = mentions
  const isEmpty = only && value.text.trim().length === only.end - only.start
  return insertMention(isEmpty ? emptyMentionText : value, user, { start: 0, end: 0 }).value
}
