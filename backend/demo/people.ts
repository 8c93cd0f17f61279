/*
 * Holds the cast of the demo as plain data: the rowing crew with roles, squads and bodies, the
 * squads, three teams and two people outside the crew. Other parts of the demo refer to these
 * people by full name, by first name or by their place in the list, so renaming or reordering them
 * can break lineups, notes and conversations. Optional fields carry meaning by their absence, such
 * as no role for an athlete and no split for a cox.
 */
import { Group_Sport } from '../../protocol/gen/halvex/app/v3/groups_pb'
import { MembershipRole } from '../../protocol/gen/halvex/app/v3/memberships_pb'
import { User_Sex } from '../../protocol/gen/halvex/app/v3/users_pb'
import { track } from './scenes'

/**
 * Splits are in seconds with tenths. Ann Lee's 107.2 is 1:47.2 for 500 m, so 4 × 107.2 = 428.8
 * seconds, or 7:08.8 over the whole test, a little short of the 7:05 goal in her bio.
 */
interface Body {
  /**
   * In whole years. The profile counts back from the current year with it, for the year of birth
   * and that of leaving high school, so no date here has to be kept up.
   */
  readonly age: number
  /** In inches. */
  readonly height: number
  /** In pounds. */
  readonly weight: number
  /** Seconds for 500 m in a test over 2,000 m on the rowing machine. Coxes do none. */
  readonly split?: number
}

/**
 * One entry of the cast. Only the two names are required; everything else is left out where it
 * does not apply, and code that reads it has to cope with undefined.
 */
export interface Person {
  /**
   * Not unique. The lineup finds the two called Chris by this name alone and takes the first for
   * the men's boat and the second for the women's, so the man has to stay before the woman.
   */
  readonly firstName: string
  /**
   * May be empty, for the one with a single name. Code that joins both names has to trim the space
   * left over, as the emergency contact in the profile does.
   */
  readonly lastName: string
  /** In the first team; athletes have none here. */
  readonly role?: MembershipRole
  /** The name in front of @halvex.test of those one can sign in as. */
  readonly account?: string
  /**
   * Spelled exactly like a name in squads below. Whoever has none also takes no part in the old
   * small talk of the team chat.
   */
  readonly squad?: string
  /**
   * Can hold several, separated by a comma and a space, as in "Port, Starboard".
   */
  readonly position?: string
  readonly sex?: User_Sex
  /**
   * Marks those who also run. The conversation in the runners' chat is between Zoë, Maren and
   * Elif, who all have this set, so keep the two in step.
   */
  readonly runs?: boolean
  /**
   * The type allows false and nothing else, so leaving it out is the normal case and writing true
   * does not compile.
   */
  readonly picture?: false
  /**
   * Goes into the athlete's profile as it is, and stays undefined there for those without one.
   */
  readonly bio?: string
  /** Of athletes. */
  readonly body?: Body
  /** In days from today, of those who came later than the others. */
  readonly joined?: number
}

const { FEMALE, MALE } = User_Sex
/**
 * The role of an athlete is not among these, because athletes are the entries without a role.
 */
const { COACH, CAPTAIN, SUPPORTER, PARENT, BOT } = MembershipRole

/**
 * The rowing crew. Some names are here to test the app: "Ann" within "Ann Lee", two people of one name, accents,
 * an apostrophe, a single word, three words, and one that is too long for a table.
 */
export const crew: readonly Person[] = [
  { firstName: 'Maren', lastName: 'Holt', role: COACH, account: 'coach', runs: true, sex: FEMALE },
  { firstName: 'Tobias', lastName: 'Reuter', role: COACH, sex: MALE },
  { firstName: 'Ines', lastName: 'Carvalho', role: COACH, sex: FEMALE, picture: false },
  {
    firstName: 'Jonah',
    lastName: 'Whitfield',
    role: CAPTAIN,
    account: 'captain',
    squad: 'Varsity',
    position: 'Port',
    sex: MALE,
    bio: 'Stroke of the eight. Will talk about catches until somebody stops me.',
    body: { age: 22, height: 75, weight: 194, split: 95.4 },
  },
  {
    firstName: 'Priya',
    lastName: 'Raman',
    role: CAPTAIN,
    squad: 'Lightweights',
    position: 'Starboard, Scull',
    sex: FEMALE,
    bio: 'Third season at the lightweights. Goal: the national final, with this crew.',
    body: { age: 21, height: 66, weight: 128, split: 113.6 },
  },
  {
    firstName: 'Ann',
    lastName: 'Lee',
    account: 'athlete',
    squad: 'Varsity',
    position: 'Starboard',
    sex: FEMALE,
    runs: true,
    bio: 'Came from running, stayed for the sunrise. Goal: under 7:05 by the summer.',
    body: { age: 20, height: 70, weight: 154, split: 107.2 },
  },
  {
    firstName: 'Ann',
    lastName: '',
    squad: 'Novices',
    position: 'Port',
    sex: FEMALE,
    body: { age: 19, height: 67, weight: 147, split: 119.8 },
  },
  {
    firstName: 'José',
    lastName: 'Álvarez',
    squad: 'Varsity',
    position: 'Port, Starboard',
    sex: MALE,
    bio: 'Engineering student, and the one who brings the music to the erg room.',
    body: { age: 21, height: 74, weight: 187, split: 96.6 },
  },
  {
    firstName: 'Siobhan',
    lastName: 'O’Neil',
    squad: 'Varsity',
    position: 'Scull',
    sex: FEMALE,
    bio: 'Sculler by choice, sweep rower on Wednesdays.',
    body: { age: 22, height: 71, weight: 161, split: 105.4 },
  },
  {
    firstName: 'Liam',
    lastName: "O'Neil",
    squad: 'Novices',
    position: 'Starboard',
    sex: MALE,
    picture: false,
    body: { age: 18, height: 73, weight: 174, split: 106.3 },
  },
  {
    firstName: 'Chris',
    lastName: 'Baker',
    squad: 'Varsity',
    position: 'Port',
    sex: MALE,
    body: { age: 20, height: 76, weight: 203, split: 94.1 },
  },
  {
    firstName: 'Chris',
    lastName: 'Baker',
    squad: 'Lightweights',
    position: 'Starboard',
    sex: FEMALE,
    body: { age: 20, height: 65, weight: 127, split: 115.9 },
  },
  {
    firstName: 'Mary Jane',
    lastName: 'Watts',
    squad: 'Novices',
    position: 'Cox',
    sex: FEMALE,
    bio: 'Small boat bag, loud voice. Learning to steer the eight.',
    body: { age: 19, height: 62, weight: 112 },
  },
  {
    firstName: 'Zoë',
    lastName: 'van der Berg',
    squad: 'Lightweights',
    position: 'Scull',
    sex: FEMALE,
    runs: true,
    bio: 'Two oars are better than one. I bake, too.',
    body: { age: 21, height: 67, weight: 129, split: 112.2 },
  },
  {
    firstName: 'Kwame',
    lastName: 'Mensah',
    squad: 'Varsity',
    position: 'Starboard',
    sex: MALE,
    bio: 'Used to play basketball. My knees like the boat better.',
    body: { age: 21, height: 77, weight: 208, split: 93.2 },
  },
  {
    firstName: 'Yuki',
    lastName: 'Tanaka',
    squad: 'Varsity',
    position: 'Cox',
    sex: FEMALE,
    bio: 'Cox since I was 14. Yes, I can hear you in the bow.',
    body: { age: 22, height: 63, weight: 115 },
  },
  {
    firstName: 'Bartholomew',
    lastName: 'Featherstonehaugh',
    squad: 'Masters',
    position: 'Port',
    sex: MALE,
    bio: 'Rowed for this club in 1994, and came back for the coffee.',
    body: { age: 54, height: 72, weight: 189, split: 108.9 },
  },
  {
    firstName: 'Elif',
    lastName: 'Demir',
    squad: 'Masters',
    position: 'Scull',
    sex: FEMALE,
    runs: true,
    bio: 'Two children, one single, no excuses.',
    body: { age: 43, height: 67, weight: 140, split: 116.8 },
  },
  {
    firstName: 'Noah',
    lastName: 'Fischer',
    squad: 'Novices',
    position: 'Port',
    sex: MALE,
    picture: false,
    body: { age: 18, height: 71, weight: 166, split: 108.4 },
  },
  {
    firstName: 'Freya',
    lastName: 'Lindqvist',
    squad: 'Lightweights',
    position: 'Port',
    sex: FEMALE,
    bio: 'From Gothenburg. Cold water is a matter of clothing.',
    body: { age: 20, height: 68, weight: 130, split: 114.4 },
  },
  { firstName: 'Mateo', lastName: 'Rossi', position: 'Starboard', sex: MALE, joined: -1 },
  { firstName: 'Grace', lastName: 'Lee', role: PARENT, account: 'parent', picture: false },
  { firstName: 'Walter', lastName: 'Holt', role: SUPPORTER, account: 'supporter', sex: MALE },
  { firstName: 'Odile', lastName: 'Marchand', role: SUPPORTER, picture: false },
  { firstName: 'Halvex', lastName: 'Bot', role: BOT, picture: false },
]

/** The last one was given no colour. */
export const squads = [
  { name: 'Varsity', color: '0D53AD' },
  { name: 'Lightweights', color: '17746E' },
  { name: 'Novices', color: '6034B1' },
  { name: 'Masters', color: 'FFFFFF' },
]

/**
 * The keys tell the teams apart in code, and the names are only for show. The picture of the
 * runners is drawn by track() once, when this module is loaded.
 */
export const teams = {
  rowing: {
    name: 'Riverside Rowing',
    sport: Group_Sport.ROWING,
    description: 'On the water by six, back by eight.',
  },
  running: {
    name: 'Riverside Runners',
    sport: Group_Sport.RUNNING,
    description: 'Land training, all winter long.',
    picture: track(),
  },
  /** None of the people above is in this one: nothing of it may ever show. */
  swimming: { name: 'Tidewater Swim Club', sport: Group_Sport.SWIMMING, description: 'Lanes three to five.' },
}

/**
 * Kept out of crew, so whatever goes through that list, such as likes and marking things as read,
 * passes them by. They have no role, account, squad or body.
 */
export const strangers: readonly Person[] = [
  { firstName: 'Otto', lastName: 'Nowak', sex: MALE },
  { firstName: 'Lucia', lastName: 'Ferrari', sex: FEMALE },
]
