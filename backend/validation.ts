import { type DescField, type DescMessage, isMessage, type Message, ScalarType } from '@bufbuild/protobuf'
import { isReflectList, type ReflectMessage, reflect } from '@bufbuild/protobuf/reflect'
import { TimestampSchema, timestampDate } from '@bufbuild/protobuf/wkt'
import { Code, ConnectError } from '@connectrpc/connect'
import { DateSchema } from '../protocol/gen/google/type/date_pb'
import { plainName } from '../src/lib/texts'

const longestText = 20_000
const longestList = 10_000
/** The most files and people of a record: a series repeats them in hundreds of events, a feed brings them to everybody. */
export const mostFiles = 50
export const mostPeople = 500
/** All texts of a list together. */
export const longestTexts = 100_000
/** Names stand everywhere, and each start of the app loads the profiles of the whole team. */
const longestNames: Readonly<Record<string, number>> = { firstName: 100, lastName: 100, name: 255 }
const longestInProfile = 1000
const isInProfile = ({ parent }: DescField) => /^(Create|Update)UserRequest$/.test(parent?.name ?? '')
const [firstYear, lastYear] = [1900, 2100]
/** More than any distance in meters, time in seconds or power in watts that training has. */
const largestMeasure = 100_000_000
/** Whole numbers that aren't ids. Of ids any will do. */
const largestCounts: Readonly<Record<string, number>> = {
  intervalCount: 999,
  specIntervalCount: 999,
  effort: 10,
  specEffort: 10,
}

/**
 * Refuses a request that holds what no team and no training has, and names the field. What a field may hold is read
 * from the protocol, for every method alike, so that no rule has to look.
 */
export function validate(schema: DescMessage, request: Message): void {
  checkFields(reflect(schema, request, false), '')
}

/** Leaves each id once in the lists of a question: asking twice only costs time. */
export function dropDoubles(schema: DescMessage, question: Message): void {
  const lists = question as unknown as Record<string, unknown[]>
  for (const { fieldKind, scalar, localName } of schema.fields)
    if (fieldKind === 'list' && scalar === ScalarType.INT32) lists[localName] = [...new Set(lists[localName])]
}

/** Takes from names and titles what would also change the texts around them. */
export function tidyNames(schema: DescMessage, request: Message): void {
  const texts = request as unknown as Record<string, string | undefined>
  for (const { localName } of schema.fields) {
    const text = texts[localName]
    if (/(name|title)$/i.test(localName) && text) texts[localName] = plainName(text)
  }
}

function checkFields(message: ReflectMessage, path: string) {
  for (const field of message.fields) {
    if (!message.isSet(field)) continue
    const name = `${path}${field.localName}`
    const content = message.get(field)
    const values = isReflectList(content) ? [...content] : [content]
    const longest = longestOf(field)
    const duty =
      values.length > longest
        ? `have at most ${written(longest)} entries`
        : field.scalar === ScalarType.STRING && values.join('').length > longestTexts
          ? `have at most ${written(longestTexts)} characters together`
          : values.map((value) => unmetDuty(field, value)).find(Boolean)
    if (duty) throw new ConnectError(`“${name}” must ${duty}.`, Code.InvalidArgument)
    if (field.message) for (const value of values) checkFields(value as ReflectMessage, `${name}.`)
  }
}

function longestOf({ localName }: DescField): number {
  if (/(images|media)$/i.test(localName)) return mostFiles
  return /(mentions|tags|sharedWith)$/i.test(localName) ? mostPeople : longestList
}

/** Says what a field must hold, when this value isn't it. */
function unmetDuty(field: DescField, value: unknown): string | undefined {
  if (field.enum && !field.enum.value[Number(value)]) return 'be one of the known values'
  const longest = longestNames[field.localName] ?? (isInProfile(field) ? longestInProfile : longestText)
  if (typeof value === 'string' && value.length > longest)
    return `have at most ${written(longest)} characters`
  if (field.message && !isPossible((value as ReflectMessage).message))
    return `be a time in the years ${firstYear} to ${lastYear}`
  const most = largestCounts[field.localName] ?? (field.scalar === ScalarType.DOUBLE && largestMeasure)
  if (most && !(Number(value) >= 0 && Number(value) <= most)) return `be a number from 0 to ${written(most)}`
  return undefined
}

const written = (count: number) => count.toLocaleString('en')

/** Whether a message is a time that training can have, or no time at all. */
function isPossible(message: Message): boolean {
  if (isMessage(message, TimestampSchema)) {
    const year = timestampDate(message).getUTCFullYear()
    return year >= firstYear && year <= lastYear
  }
  if (!isMessage(message, DateSchema)) return true
  const { year, month, day } = message
  const date = new Date(Date.UTC(year, month - 1, day))
  return (
    year >= firstYear && year <= lastYear && date.getUTCMonth() === month - 1 && date.getUTCDate() === day
  )
}
