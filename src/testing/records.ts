import type { CalendarEntry } from '../features/calendar/calendarEntry'
import type { Campaign } from '../features/campaign/campaign'
import type { Chat } from '../features/chats/chat'
import type { Lineup } from '../features/lineups/lineup'
import type { Squad } from '../features/squads/squad'
import { partialUser, type User } from '../features/users/user'
import type { Workout } from '../features/workouts/workout'
import { hour } from '../lib/spans'

/** Example records for tests: a test names only the fields that it is about. */
export const aCalendarEntry = (fields: Partial<CalendarEntry> = {}): CalendarEntry => ({
  id: 1,
  title: 'Practice',
  start: 0,
  end: hour,
  timezone: 'UTC',
  groupId: 1,
  uid: 1,
  media: [],
  mentions: [],
  createdAt: 0,
  updatedAt: 0,
  ...fields,
})

export const aCampaign = (fields: Partial<Campaign> = {}): Campaign => ({
  id: 1,
  name: 'River Race',
  rules: { checkInPoints: 10, likePoints: 1, commentPoints: 2 },
  image: '',
  websiteUrl: '',
  emoji: '',
  start: 0,
  end: 0,
  ...fields,
})

export const aChat = (fields: Partial<Chat> = {}): Chat => ({
  id: 1,
  type: 'user',
  groupId: 1,
  users: [],
  roles: [],
  createdAt: 0,
  updatedAt: 0,
  unreadNotificationsCount: 0,
  ...fields,
})

export const aLineup = (fields: Partial<Lineup> = {}): Lineup => ({
  id: 1,
  groupId: 1,
  isDraft: false,
  uids: [],
  lastEditorUid: 1,
  createdAt: 0,
  updatedAt: 0,
  ...fields,
})

export const aSquad = (fields: Partial<Squad> = {}): Squad => ({
  id: 1,
  groupId: 1,
  name: 'Novices',
  color: 'FFFFFF',
  uid: 1,
  lastModifiedByUid: 1,
  createdAt: 0,
  updatedAt: 0,
  ...fields,
})

export const aUser = (fields: Partial<User> = {}): User => ({
  ...partialUser({ uid: 'identity of Ann' }),
  id: 1,
  firstName: 'Ann',
  ...fields,
})

export const aWorkout = (fields: Partial<Workout> = {}): Workout => ({
  id: 1,
  uid: 1,
  timestamp: 0,
  date: '1970-01-01',
  name: 'Morning Row',
  activity: 'rowingMachine',
  workoutType: 'singleDistance',
  trainingLoad: 0,
  images: [],
  mentions: [],
  points: 0,
  sharedWith: [1],
  createdAt: 0,
  updatedAt: 0,
  ...fields,
})
