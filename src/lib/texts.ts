import { formatGrouped } from './numbers'

export const firstUpper = (text: string): string => text.charAt(0).toUpperCase() + text.slice(1)

/** Wellness Check In, for "wellness check in". */
export const titleize = (text: string): string => text.split(' ').map(firstUpper).join(' ')

/** For the choice between "a" and "an"; numbers as they are spoken. */
export const startsWithVowel = (text: string): boolean => /^([aeiou]|8|1[18](?!\d))/i.test(text)

/** an athlete; a coach; an 8x 500 m */
export const withArticle = (noun: string): string => `${startsWithVowel(noun) ? 'an' : 'a'} ${noun}`

/** 1 athlete; 2 athletes */
export const counted = (count: number, one: string, many: string): string =>
  `${formatGrouped(count)} ${count === 1 ? one : many}`

/** A name without the signs that change the direction of writing: they would turn around what stands after it. */
export const plainName = (name: string): string => name.replace(/[\u202a-\u202e\u2066-\u2069]/g, '')

/** Text of blanks only counts as empty. */
export const isNullOrEmpty = (text: string | null | undefined): text is null | undefined | '' => !text?.trim()

/** The text without blanks around it, or nothing when that leaves nothing. */
export const nullIfEmpty = (text: string | null | undefined): string | undefined => text?.trim() || undefined
