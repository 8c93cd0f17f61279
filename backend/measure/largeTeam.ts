import { isMessage } from '@bufbuild/protobuf'
import { TimestampSchema, timestampFromMs, timestampMs } from '@bufbuild/protobuf/wkt'
import { Like_Type } from '../../protocol/gen/halvex/app/v3/likes_pb'
import { Membership_Type } from '../../protocol/gen/halvex/app/v3/memberships_pb'
import { day } from '../../src/lib/spans'
import type { Backend } from '../backend'
import type { Table } from '../data/table'
import { membershipsIn, membersOf } from '../rights'
import { keyOf } from '../services/campaignPoints'

const rowing = 1

/** So many weeks of training the demo team has. */
const demoWeeks = 12

/**
 * Lets the demo's rowing team grow to this many members: each newcomer has done all that one of the crew did. With more
 * weeks than the demo has, everybody has done the same before.
 */
export function growTeam({ data, tables }: Backend, members: number, weeks = demoWeeks): void {
  const crew = membersOf(tables, rowing)
  const teamChats = new Set(tables.chats.by('groupId', rowing).map(({ id }) => id))
  const inTeam = ({ uid, groupId }: { uid?: number; groupId?: number }) =>
    crew.has(uid ?? 0) && groupId === rowing
  const ofCrew = ({ uid }: { uid?: number }) => crew.has(uid ?? 0)

  const users = tables.users.all().filter(ofCrew)
  const memberships = [
    ...membershipsIn(tables, rowing),
    ...tables.squads
      .by('groupId', rowing)
      .flatMap(({ id }) => membershipsIn(tables, id, Membership_Type.SQUAD)),
  ]
  const participations = tables.participations.all().filter(ofCrew)
  const deeds = {
    workouts: tables.workouts.all().filter(ofCrew),
    shares: tables.groupWorkouts.all().filter(inTeam),
    posts: tables.announcements.all().filter(inTeam),
    comments: tables.comments.all().filter(ofCrew),
    likes: tables.likes.all().filter((like) => ofCrew(like) && like.type === Like_Type.ANNOUNCEMENT),
    messages: tables.messages.all().filter((one) => ofCrew(one) && teamChats.has(one.chatId)),
    availabilities: tables.availabilities.all().filter(ofCrew),
    responses: tables.journalResponses.all().filter(inTeam),
  }

  /** Lets these people have done what the crew did, so many weeks before. */
  function repeat(people: ReadonlyMap<number | undefined, number>, weeksBefore: number) {
    const isCopied = ({ uid }: { readonly uid?: number }) => people.has(uid)
    const changed = <Shape extends { readonly uid?: number }>(deed: Shape) => ({
      ...earlier(deed, weeksBefore),
      uid: people.get(deed.uid),
    })
    const workouts = copy(tables.workouts, deeds.workouts.filter(isCopied), (workout) => ({
      ...changed(workout),
      recordedBy: people.get(workout.uid),
      sharedWith: [],
      parentId: undefined,
    }))
    const shares = copy(tables.groupWorkouts, deeds.shares.filter(isCopied), (share) => ({
      ...changed(share),
      workoutId: workouts.get(share.workoutId),
    }))
    const posts = copy(tables.announcements, deeds.posts.filter(isCopied), (post) => {
      if (post.content.case !== 'workout') return changed(post)
      const { case: kind, value } = post.content
      const groupWorkoutId = shares.get(value.groupWorkoutId)
      return { ...changed(post), content: { case: kind, value: { ...value, groupWorkoutId } } }
    })
    copy(tables.comments, deeds.comments.filter(isCopied), (comment) => ({
      ...changed(comment),
      announcementId: posts.get(comment.announcementId) ?? comment.announcementId,
    }))
    copy(tables.likes, deeds.likes.filter(isCopied), (like) => ({
      ...changed(like),
      parentId: posts.get(like.parentId) ?? like.parentId,
    }))
    copy(tables.messages, deeds.messages.filter(isCopied), changed)
    // Each event has one RSVP of everybody.
    if (weeksBefore === 0) copy(tables.availabilities, deeds.availabilities.filter(isCopied), changed)
    copy(tables.journalResponses, deeds.responses.filter(isCopied), changed)
  }

  function join(count: number) {
    const people = new Map<number | undefined, number>()
    for (const user of users.slice(0, members - count)) {
      const uid = tables.users.nextId()
      people.set(user.uid, uid)
      tables.users.put(uid, {
        ...user,
        uid,
        lastName: `${user.lastName} ${uid}`,
        firebaseUid: `grown ${uid}`,
      })
    }
    const isNew = ({ uid }: { readonly uid?: number }) => people.has(uid)
    copy(tables.memberships, memberships.filter(isNew), ({ uid }) => ({ uid: people.get(uid) }))
    // The finished campaign counts nothing any more, so its participations are copied, too.
    for (const one of participations.filter(isNew)) {
      const uid = people.get(one.uid) ?? 0
      const copied = { ...one, uid, days: one.days.map((day) => ({ ...day, uid })) }
      tables.participations.put(keyOf(copied), copied)
    }
    return people
  }

  // The oldest first, as they would have been written.
  for (let before = weeks - demoWeeks; before > 0; before -= demoWeeks)
    data.transaction(() => repeat(new Map(Array.from(crew, (uid) => [uid, uid])), before))
  for (let count = crew.size; count < members; count += crew.size)
    data.transaction(() => {
      const people = join(count)
      for (let before = weeks - demoWeeks; before > 0; before -= demoWeeks) repeat(people, before)
      repeat(people, 0)
    })
}

/** The times of a deed, so many weeks before. */
function earlier<Shape extends object>(deed: Shape, weeks: number): Partial<Shape> {
  const times = Object.entries(deed).filter(([, value]) => isMessage(value, TimestampSchema))
  return Object.fromEntries(
    times.map(([name, time]) => [name, timestampFromMs(timestampMs(time) - weeks * 7 * day)]),
  ) as Partial<Shape>
}

/** Adds copies with ids of their own. Answers with the new ids by the old ones. */
function copy<Shape extends { readonly id?: number }>(
  table: Pick<Table<Shape>, 'nextId' | 'put'>,
  originals: readonly Shape[],
  change: (original: Shape) => Partial<Shape>,
): ReadonlyMap<number | undefined, number> {
  return new Map(
    originals.map((original) => {
      const id = table.nextId()
      table.put(id, { ...original, ...change(original), id })
      return [original.id, id]
    }),
  )
}
