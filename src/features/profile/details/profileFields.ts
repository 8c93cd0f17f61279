/*
 * Describes in one table how the typed fields of a profile are titled, checked, written and read,
 * and offers the functions through which a form uses it. textOf turns the stored profile into the
 * text of a field, errorOf checks what was typed, and infoOf makes a partial profile of it for
 * saving. A field without its own format or parse is handled as plain text, trimmed when it is
 * read. infoOf checks nothing itself, so errorOf has to be asked before its result is saved.
 */
import type { HXTextFieldTitledProps } from '../../../design/fields/HXTextFieldTitled'
import { PhoneNumberFilteringFormatter } from '../../../design/fields/phoneFormatters'
import {
  DecimalTextInputFormatter,
  digitsOnly,
  FeetInchesTextInputFormatter,
  LimitRangeTextInputFormatter,
} from '../../../design/text/inputFormatters'
import { compactDate } from '../../../lib/dateTexts'
import { isEmailAddress } from '../../../lib/emails'
import { countryCodeError } from '../../../lib/phoneInput'
import { type ProfileInfo, shoeSizeText, type UserProfile } from '../../users/user'
import { birthdateError, birthdateHint, parseBirthdate } from './birthdate'

interface ProfileField {
  readonly title: string
  /** Explains it: Markdown of ours. */
  readonly infoText?: string
  /**
   * Gives the message to show, or undefined when the text can be saved.
   */
  readonly validator?: (text: string) => string | undefined
  /** How it is written, unless it is a text anyway. */
  readonly format?: (profile: UserProfile) => string
  /** Reads what was typed into the field, unless it is a text anyway. */
  readonly parse?: (text: string) => ProfileInfo
  /**
   * The form spreads these over its defaults, so 'none' for autoCapitalize wins over its
   * 'sentences'.
   */
  readonly input?: Partial<HXTextFieldTitledProps>
}

/**
 * Blanks alone count as empty, since infoOf would trim them away.
 */
const notEmpty = (text: string) => (text.trim() ? undefined : 'The field cannot be empty')

/**
 * After an optional plus and country code come four runs of digits, with at most one separator
 * between them, so four digits are the least that match. In "+1 (555) 123-4567" the runs are 555,
 * 123, 456 and 7: the last two need no separator.
 */
const phone = /^\+?(\d{1,3})?[-.\s]?\(?\d{1,4}\)?[-.\s]?\d{1,4}[-.\s]?\d{1,4}[-.\s]?\d{1,9}$/
/**
 * An empty text skips the pattern and is left to countryCodeError, just like one that matches.
 */
const phoneError = (text: string) =>
  !text || phone.test(text) ? countryCodeError(text) : 'Please enter a valid phone number'

const phoneInput = { type: 'tel', inputFormatters: [PhoneNumberFilteringFormatter] }
/**
 * The limit also bounds the length of what is typed: 9999 for a year, 999 for a weight.
 */
const wholeNumber = (max: number): ProfileField['input'] => ({
  inputMode: 'numeric',
  inputFormatters: [digitsOnly, LimitRangeTextInputFormatter({ max })],
})

/** No number, and none above zero, clears the field. */
const numberOf = (text: string) => Number(text) || undefined

/** All that is typed in the details of a profile. */
const fields = {
  firstName: { title: 'First Name', validator: notEmpty },
  lastName: { title: 'Last Name', validator: notEmpty },
  bio: {
    title: 'About Me',
    infoText:
      '**About Me** is a good place to share with your goal, write a bio or anything to make the profile your own.\n\nThis will be visible by everyone in the team',
    input: {
      minLines: 2,
      maxLines: 15,
      maxLength: 255,
      hint: 'Write something about yourself here. It can be a bio, your goals, or anything else you’d like to share with your team.',
    },
  },
  dateOfBirth: {
    title: 'Birthdate',
    infoText:
      '**Birthdate** is used to calculate Age and used with Gender to set the appropriate standard in the **Benchmarks**',
    validator: birthdateError,
    format: ({ dateOfBirth }) => compactDate(dateOfBirth),
    parse: (text) => ({ dateOfBirth: parseBirthdate(text) }),
    input: { hint: birthdateHint() },
  },
  hometown: { title: 'Hometown' },
  highSchoolGraduationYear: {
    title: 'Graduation Year',
    // The key stays in the object even when its value is undefined. That way infoOf gets an object
    // that clears the field, and doesn't fall back to the raw text.
    parse: (text) => ({ highSchoolGraduationYear: numberOf(text) }),
    input: wholeNumber(9999),
  },
  dietaryRestrictions: { title: 'Dietary Restrictions' },

  phone: {
    title: 'Phone',
    // Empty is refused here, before phoneError would let it past the pattern. The emergency
    // contact's number uses phoneError alone.
    validator: (text) => (text ? phoneError(text) : 'Please enter a phone number'),
    input: phoneInput,
  },
  address: { title: 'Street Address' },
  city: { title: 'City' },
  stateProvince: { title: 'State/Province' },
  postalCode: { title: 'ZIP/Postal Code' },
  country: { title: 'Country/Region' },

  emergencyContactName: { title: 'Name', input: { autoCapitalize: 'words' } },
  emergencyContactPhone: { title: 'Phone', validator: phoneError, input: phoneInput },
  emergencyContactEmail: {
    title: 'Email',
    // An empty text passes, so that an address can be taken out again.
    validator: (text) => (!text || isEmailAddress(text) ? undefined : 'Please enter a valid email'),
    input: { inputMode: 'email', autoCapitalize: 'none' },
  },

  height: {
    title: 'Height (ft/in)',
    format: ({ height }) => FeetInchesTextInputFormatter.formatText(height),
    // The same formatter writes, reads and filters the text, so what format shows is in the
    // notation that parse expects.
    parse: (text) => ({ height: FeetInchesTextInputFormatter.parseText(text) }),
    input: { inputMode: 'numeric', inputFormatters: [FeetInchesTextInputFormatter] },
  },
  weight: {
    title: 'Weight (lbs)',
    parse: (text) => ({ weight: numberOf(text) }),
    input: wholeNumber(999),
  },
  pantSize: { title: 'Pant Size' },
  jlUniSize: { title: 'Uni Size' },
  shoeSize: {
    title: 'Shoe Size',
    // Whoever types "8 1/2" has written 812.
    validator: (text) => (Number(text) < 100 ? undefined : 'Please enter a size such as 8.5'),
    format: ({ shoeSize }) => (shoeSize ? shoeSizeText(shoeSize) : ''),
    // "8.5" becomes 8.5. An empty text counts as 0, which passes the validator and then clears the
    // size. A text that is no number gives NaN, and NaN < 100 is false, so the validator stops it
    // first.
    parse: (text) => ({ shoeSize: numberOf(text) }),
    input: {
      inputMode: 'decimal',
      inputFormatters: [DecimalTextInputFormatter({ maxDecimals: 2, maxIntegerDigits: 3 })],
    },
  },
} as const satisfies Partial<Record<keyof UserProfile, ProfileField>>

/**
 * Taken from the keys of the table: a new entry there is a new name here, without a second list to
 * keep in step.
 */
export type ProfileFieldName = keyof typeof fields

/**
 * The same table under a wider type. Here validator, format and parse are optional for whichever
 * name is asked, while the type of `fields` knows them just on the entries that have them.
 */
export const profileFields: Readonly<Record<ProfileFieldName, ProfileField>> = fields

/** How a field shows what is stored. */
export const textOf = (name: ProfileFieldName, profile: UserProfile): string =>
  profileFields[name].format?.(profile) ?? String(profile[name] ?? '')

/** The edit of a profile that follows from what was typed into a field. */
export const infoOf = (name: ProfileFieldName, text: string): ProfileInfo =>
  profileFields[name].parse?.(text) ?? { [name]: text.trim() }

/**
 * Undefined means either that the text is fine or that the field has no check.
 */
export const errorOf = (name: ProfileFieldName, text: string): string | undefined =>
  profileFields[name].validator?.(text)
