/*
 * Describes the columns that the roster can show: title, width and how to draw a member's cell.
 * rosterTabs picks columns by key, and useRosterColumns turns them into the table's columns,
 * giving each cell function the roster as its context. Many fields are shown as they are stored;
 * heights, dates, phone numbers and some sizes pass through a formatter first. For a missing date,
 * phone number or email the cell function returns a value that React draws as nothing.
 */
import type { ReactNode } from 'react'
import { ProfilePicture } from '../../../../design/avatars/ProfilePicture'
import type { CalendarDate } from '../../../../lib/dates'
import { SquadMenu } from '../../../squads/components/SquadMenu'
import { displayName, isCaptain, shoeSizeText, tShirtSizes, type User } from '../../../users/user'
import { MembershipRoleTag } from '../MembershipRoleTag'
import { PositionsMenu } from '../PositionsMenu'
import { RosterTableNameCell } from './RosterTableNameCell'
import { RosterTableRoleCell } from './RosterTableRoleCell'
import styles from './rosterColumns.module.css'
import type { RosterInfo } from './useRoster'

/**
 * useRosterColumns takes cell out and copies the other fields to the table's column, so a field
 * added here reaches HXTable as well.
 */
export interface RosterColumn {
  readonly title: string
  /** In pixels. */
  readonly width: number
  /**
   * The index is the row's place in its table, counted from 0.
   */
  readonly cell: (user: User, roster: RosterInfo, index: number) => ReactNode
  /** Says whose row it is. */
  readonly isRowHeader?: boolean
}

/** 71 inches are 5' 11". */
const heightText = (inches: number) => `${Math.floor(inches / 12)}' ${inches % 12}"`

/** 2027-01-31 is 1/31/2027. */
const dateText = (date: CalendarDate) => date.replace(/^(\d+)-0?(\d+)-(\d+)$/, '$2/$3/$1')

/**
 * A number made of spaces alone gives no link. Only the visible text goes through phoneText; the
 * link is built from the stored number.
 */
const phoneCell = (phone: string | undefined, { phoneText }: RosterInfo) =>
  phone?.trim() && (
    <a className={styles.contact} href={`tel:${encodeURI(phone)}`}>
      {phoneText(phone.trim())}
    </a>
  )

/**
 * Encoding keeps characters such as ? and & from starting mail headers in the link. The first %40
 * becomes @ again, while a plus sign stays %2B.
 */
const emailCell = (email: string | undefined) =>
  email && (
    <a className={styles.contact} href={`mailto:${encodeURIComponent(email).replace('%40', '@')}`}>
      {email}
    </a>
  )

/**
 * Also serves directly as the cell function of profilePicture, where the roster and the index are
 * ignored.
 */
const picture = (user: User) => <ProfilePicture name={displayName(user)} imageUrl={user.image} radius={14} />

/** All that the roster can show of a member. */
export const rosterColumns = {
  compactView: {
    title: '',
    width: 200,
    isRowHeader: true,
    // The only column in compact windows, so it joins picture, name and captain's tag. Without
    // onUserTap it passes undefined on instead of a function that does nothing, as the name cell
    // becomes a button for any function.
    cell: (user, { groupId, onUserTap }) => (
      <RosterTableNameCell
        name={displayName(user)}
        picture={picture(user)}
        tag={isCaptain(user, groupId) && <MembershipRoleTag membershipRole="captain" />}
        onTap={onUserTap && (() => onUserTap(user))}
      />
    ),
  },
  indexNumber: {
    title: '',
    width: 68,
    // The row with index 0 shows 1.
    cell: (_, __, index) => <span className={styles.index}>{index + 1}</span>,
  },
  profilePicture: { title: '', width: 52, cell: picture },
  firstName: {
    title: 'First Name',
    width: 170,
    isRowHeader: true,
    // No picture is passed, so the cell adds the word Profile when it can be tapped.
    cell: (user, { onUserTap }) => (
      <RosterTableNameCell name={user.firstName} onTap={onUserTap && (() => onUserTap(user))} />
    ),
  },
  lastName: {
    title: 'Last Name',
    width: 170,
    isRowHeader: true,
    cell: (user, { onUserTap }) => (
      <RosterTableNameCell name={user.lastName} onTap={onUserTap && (() => onUserTap(user))} />
    ),
  },
  role: {
    title: 'Role',
    width: 101,
    // The cell needs the whole roster: the viewer's own id and role decide whether the menu is
    // enabled.
    cell: (user, roster) => <RosterTableRoleCell user={user} roster={roster} />,
  },
  squad: {
    title: 'Squad',
    width: 106,
    // RosterInfo extends Team, so the roster can be passed as the team.
    cell: (user, roster) => <SquadMenu user={user} team={roster} />,
  },
  positions: {
    title: 'Position(s)',
    width: 302,
    cell: (user, roster) => <PositionsMenu user={user} team={roster} />,
  },
  aboutMe: { title: 'About Me', width: 272, cell: ({ bio }) => bio },
  graduationYear: {
    title: 'Graduation Year',
    width: 174,
    cell: ({ highSchoolGraduationYear }) => highSchoolGraduationYear,
  },
  gender: { title: 'Gender', width: 114, cell: ({ sex }) => sex && { male: 'Male', female: 'Female' }[sex] },
  dietaryRestrictions: {
    title: 'Dietary Restrictions',
    width: 272,
    cell: ({ dietaryRestrictions }) => dietaryRestrictions,
  },
  hometown: { title: 'Hometown', width: 138, cell: ({ hometown }) => hometown },
  birthdate: {
    title: 'Birthdate',
    width: 129,
    // A missing date must not reach dateText, which calls replace on it.
    cell: ({ dateOfBirth }) => dateOfBirth && dateText(dateOfBirth),
  },
  phoneNumber: { title: 'Phone', width: 202, cell: ({ phone }, roster) => phoneCell(phone, roster) },
  email: { title: 'Email', width: 302, cell: ({ email }) => emailCell(email) },
  streetAddress: { title: 'Street Address', width: 302, cell: ({ address }) => address },
  city: { title: 'City', width: 162, cell: ({ city }) => city },
  stateProvince: { title: 'State/Province', width: 162, cell: ({ stateProvince }) => stateProvince },
  country: { title: 'Country/Region', width: 162, cell: ({ country }) => country },
  postalCode: { title: 'ZIP/Postal Code', width: 162, cell: ({ postalCode }) => postalCode },
  emergencyContactName: {
    title: 'Emergency Contact Name',
    width: 202,
    cell: ({ emergencyContactName }) => emergencyContactName,
  },
  emergencyContactPhone: {
    title: 'Emergency Contact Phone',
    width: 216,
    // Goes through phoneCell like the member's own number, so both are formatted alike.
    cell: ({ emergencyContactPhone }, roster) => phoneCell(emergencyContactPhone, roster),
  },
  emergencyContactEmail: {
    title: 'Emergency Contact Email',
    width: 302,
    cell: ({ emergencyContactEmail }) => emailCell(emergencyContactEmail),
  },
  height: { title: 'Height', width: 109, cell: ({ height }) => (height ? heightText(height) : null) },
  weight: { title: 'Weight (lbs)', width: 109, cell: ({ weight }) => weight },
  shirtSize: {
    title: 'Shirt Size',
    width: 129,
    // The stored size is a key, and tShirtSizes holds the text for it.
    cell: ({ tShirtUnisexSize }) => tShirtUnisexSize && tShirtSizes[tShirtUnisexSize],
  },
  pantSize: { title: 'Pant Size', width: 126, cell: ({ pantSize }) => pantSize },
  uniSize: { title: 'Uni Size', width: 118, cell: ({ jlUniSize }) => jlUniSize },
  shoeSize: {
    title: 'Shoe Size',
    width: 130,
    cell: ({ shoeSize }) => shoeSize && shoeSizeText(shoeSize),
  },
} satisfies Record<string, RosterColumn>

/**
 * The keys stay literal because of satisfies, so a misspelt column in rosterTabs fails to compile.
 */
export type RosterTableColumn = keyof typeof rosterColumns
