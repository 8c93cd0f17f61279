import { create } from '@bufbuild/protobuf'
import { createClient } from '@connectrpc/connect'
import { expect, test } from 'vitest'
import { CalendarEntrySchema } from '../../protocol/gen/halvex/app/v3/calendar_entries_pb'
import { Feed } from '../../protocol/gen/halvex/app/v3/feed_pb'
import { Membership_Type, MembershipRole, Memberships } from '../../protocol/gen/halvex/app/v3/memberships_pb'
import { Streaks } from '../../protocol/gen/halvex/app/v3/streaks_pb'
import { Workout_Activity, Workout_Type } from '../../protocol/gen/halvex/app/v3/workout_records_pb'
import { Workouts } from '../../protocol/gen/halvex/app/v3/workouts_pb'
import { createTestBackend } from '../../src/testing/backend'
import { startMembership } from '../joining'

const row = {
  activity: Workout_Activity.ROWING_ON_WATER,
  workoutType: Workout_Type.SINGLE_DISTANCE,
  meters: 5000,
  groupIds: [1],
}

async function createCrew() {
  const backend = await createTestBackend()
  const { tables, transport } = backend
  const workouts = createClient(Workouts, transport)
  const add = (name: string, role?: 'CAPTAIN' | 'COACH') => {
    const { uid, token } = backend.add(name, role)
    return { uid, as: { headers: { authorization: `Bearer ${token}` } } }
  }
  const [ann, ben, cy, dot] = [add('Ann'), add('Ben'), add('Cy'), add('Dot')]
  const workoutOf = ({ uid }: typeof ann) => tables.workouts.by('uid', uid)[0]
  /** Opens the form of somebody's workout, and returns what saves it with one more. */
  function open(athlete: typeof ann) {
    const { id, sharedWith: known = [] } = workoutOf(athlete) ?? {}
    return (added: typeof ann) => {
      const sharedWith = { sharedWith: [...known, added.uid], knownSharedWith: known }
      return workouts.updateWorkout({ id, ...sharedWith, updateMask: { paths: ['sharedWith'] } }, athlete.as)
    }
  }
  return { tables, transport, workouts, add, ann, ben, cy, dot, workoutOf, open }
}

test('two who each add somebody at the same moment keep both, and nobody gets back what they deleted', async () => {
  const { tables, transport, workouts, ann, ben, cy, dot, workoutOf, open } = await createCrew()
  await workouts.createWorkout({ ...row, uid: ann.uid, sharedWith: [ann.uid, ben.uid] }, ann.as)
  const [phone, laptop] = [open(ann), open(ben)]
  await phone(cy)
  await laptop(dot)
  const all = [ann, ben, cy, dot].map(({ uid }) => uid)
  expect(tables.workouts.all().map(({ sharedWith }) => sharedWith)).toEqual([all, all, all, all])
  // Whom somebody else has added, they alone take out again.
  const { id, sharedWith = [] } = workoutOf(ann) ?? {}
  const paths = ['sharedWith']
  const change = { id, sharedWith: all.slice(0, 3), knownSharedWith: sharedWith, updateMask: { paths } }
  await workouts.updateWorkout(change, ann.as)
  expect(workoutOf(dot)).toBeDefined()
  const { streaks } = await createClient(Streaks, transport).listStreaks({}, cy.as)
  expect(streaks?.workoutStreaks).toHaveLength(1)

  const addDot = open(ben)
  await workouts.deleteWorkout({ id: workoutOf(dot)?.id }, dot.as)
  await workouts.deleteWorkout({ id: workoutOf(ann)?.id }, ann.as)
  await addDot(cy)
  expect(tables.workouts.all().map(({ uid }) => uid)).toEqual([ben.uid, cy.uid])
})

test('whoever logs a workout for others says something to it, and can take it out for all', async () => {
  const { tables, workouts, add, ann, ben, cy, workoutOf } = await createCrew()
  const coach = add('Maren', 'COACH')
  const said = { notes: 'Be on time!', images: ['https://files.test/boat.png'], mentions: [ben.uid] }
  const crew = { ...row, uid: ann.uid, sharedWith: [ann.uid, ben.uid], effort: 9 }
  const { id } = await workouts.createWorkout({ ...crew, ...said }, coach.as)
  const theirs = { images: [], mentions: [], remark: { ...said, uid: coach.uid } }
  expect([ann, ben].map(workoutOf)).toMatchObject([theirs, theirs])
  expect([workoutOf(ann)?.notes, workoutOf(ann)?.effort]).toEqual([undefined, undefined])
  await workouts.createWorkout({ ...row, uid: cy.uid, sharedWith: [cy.uid] }, cy.as)
  await expect(workouts.deleteWorkout({ id, forAll: true }, ann.as)).rejects.toThrow('Only whoever wrote')
  await workouts.deleteWorkout({ id, forAll: true }, coach.as)
  expect(tables.workouts.all().map(({ uid }) => uid)).toEqual([cy.uid])
  expect(tables.announcements.all()).toHaveLength(1)
})

test('several who are taken out of a crew at once are all out, also the first of it', async () => {
  const { tables, workouts, add, ann, ben, cy, workoutOf } = await createCrew()
  const coach = add('Maren', 'COACH')
  const known = [ann, ben, cy].map(({ uid }) => uid)
  await workouts.createWorkout({ ...row, uid: ann.uid, sharedWith: known }, coach.as)
  const left = { sharedWith: [cy.uid], knownSharedWith: known, updateMask: { paths: ['sharedWith'] } }
  await workouts.updateWorkout({ id: workoutOf(cy)?.id, ...left }, coach.as)
  expect(tables.workouts.all()).toMatchObject([{ uid: cy.uid, sharedWith: [cy.uid] }])
})

test('a team takes out also what somebody did whom it has removed since, and that stays theirs', async () => {
  const { tables, transport, workouts, add, ann, ben, cy, workoutOf } = await createCrew()
  const [coach, captain] = [add('Maren', 'COACH'), add('Cleo', 'CAPTAIN')]
  const log = (...crew: (typeof ann)[]) =>
    workouts.createWorkout({ ...row, uid: crew[0]?.uid, sharedWith: crew.map(({ uid }) => uid) }, coach.as)
  const { id } = await log(ann, ben, cy)
  const single = await log(ann)
  // Who only rows with her elsewhere deletes nothing of hers.
  for (const { uid } of [ann, captain])
    startMembership(tables, { uid, parentId: 2, type: Membership_Type.GROUP, role: MembershipRole.ATHLETE })
  const [membership] = tables.memberships.by('uid', ann.uid)
  await createClient(Memberships, transport).endMembership({ id: membership?.id }, coach.as)
  expect(tables.announcements.all()).toHaveLength(4)
  await expect(workouts.deleteWorkout({ id: single.id }, ben.as)).rejects.toThrow('Only its athlete')
  await workouts.deleteWorkout({ id: single.id }, captain.as)
  await workouts.deleteWorkout({ id, forAll: true }, coach.as)
  expect(tables.announcements.all()).toEqual([])
  expect(tables.workouts.all()).toMatchObject([{ id, sharedWith: [ann.uid] }, { id: single.id }])
  expect(workoutOf(ben)).toBeUndefined()
})

test('results stand in events only of those whose events these are', async () => {
  const { tables, workouts, ann, ben } = await createCrew()
  tables.calendarEntries.put(7, create(CalendarEntrySchema, { id: 7, groupId: 2 }))
  const role = MembershipRole.ATHLETE
  startMembership(tables, { uid: ann.uid, parentId: 2, type: Membership_Type.GROUP, role })
  const log = ({ uid }: typeof ann, { as }: typeof ann) =>
    workouts.createWorkout({ ...row, uid, sharedWith: [uid], calendarId: 7 }, as)
  expect((await log(ann, ann)).calendarId).toBe(7)
  expect((await log(ann, ben)).calendarId).toBeUndefined()
  expect((await log(ben, ann)).calendarId).toBeUndefined()
})

test('a page of the feed doesn’t end within a crew', async () => {
  const { transport, workouts, ann, ben, cy, dot } = await createCrew()
  const crew = [ann, ben, cy].map(({ uid }) => uid)
  await workouts.createWorkout({ ...row, uid: dot.uid, sharedWith: [dot.uid] }, dot.as)
  await workouts.createWorkout({ ...row, uid: ann.uid, sharedWith: crew }, ann.as)
  const feed = createClient(Feed, transport)
  const { items, nextPageToken } = await feed.getGroupFeed({ groupId: 1, pageSize: 2 }, ann.as)
  expect(items.map(({ workout }) => workout?.uid).toSorted()).toEqual(crew)
  const next = await feed.getGroupFeed({ groupId: 1, pageSize: 2, pageToken: nextPageToken }, ann.as)
  expect(next.items.map(({ workout }) => workout?.uid)).toEqual([dot.uid])
})
