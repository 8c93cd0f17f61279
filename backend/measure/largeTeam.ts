import { Like_Type } from '../../protocol/gen/halvex/app/v3/likes_pb'
import { Membership_Type } from '../../protocol/gen/halvex/app/v3/memberships_pb'
import type { Backend } from '../backend'
import type { Table } from '../data/table'
import { membershipsIn, membersOf } from '../rights'
import { keyOf } from '../services/campaignPoints'

const rowing = 1

/** Lets the demo's rowing team grow to this many members: each newcomer has done all that one of the crew did. */
export function growTeam({ data, tables }: Backend, members: number): void {
  const crew = membersOf(tables, rowing)
  const teamChats = new Set(tables.chats.by('groupId', rowing).map(({ id }) => id))
  const inTeam = ({ uid, groupId }: { uid?: number; groupId?: number }) =>
    crew.has(uid ?? 0) && groupId === rowing
  const ofCrew = ({ uid }: { uid?: number }) => crew.has(uid ?? 0)

  const original = {
    users: tables.users.all().filter(ofCrew),
    memberships: [
      ...membershipsIn(tables, rowing),
      ...tables.squads
        .by('groupId', rowing)
        .flatMap(({ id }) => membershipsIn(tables, id, Membership_Type.SQUAD)),
    ],
    workouts: tables.workouts.all().filter(ofCrew),
    shares: tables.groupWorkouts.all().filter(inTeam),
    posts: tables.announcements.all().filter(inTeam),
    comments: tables.comments.all().filter(ofCrew),
    likes: tables.likes.all().filter((like) => ofCrew(like) && like.type === Like_Type.ANNOUNCEMENT),
    messages: tables.messages.all().filter((one) => ofCrew(one) && teamChats.has(one.chatId)),
    availabilities: tables.availabilities.all().filter(ofCrew),
    responses: tables.journalResponses.all().filter(inTeam),
    participations: tables.participations.all().filter(ofCrew),
  }

  for (let count = crew.size; count < members; count += crew.size) {
    const people = new Map<number | undefined, number>()
    const ofNewcomer = ({ uid }: { readonly uid?: number }) => ({ uid: people.get(uid) })
    data.transaction(() => {
      for (const user of original.users.slice(0, members - count)) {
        const uid = tables.users.nextId()
        people.set(user.uid, uid)
        const lastName = `${user.lastName} ${uid}`
        tables.users.put(uid, { ...user, uid, lastName, firebaseUid: `grown ${uid}` })
      }
      const isCopied = ({ uid }: { readonly uid?: number }) => people.has(uid)
      copy(tables.memberships, original.memberships.filter(isCopied), ofNewcomer)
      const workouts = copy(tables.workouts, original.workouts.filter(isCopied), (workout) => ({
        ...ofNewcomer(workout),
        recordedBy: people.get(workout.uid),
        sharedWith: [],
        parentId: undefined,
      }))
      const shares = copy(tables.groupWorkouts, original.shares.filter(isCopied), (share) => ({
        ...ofNewcomer(share),
        workoutId: workouts.get(share.workoutId),
      }))
      const posts = copy(tables.announcements, original.posts.filter(isCopied), (post) => {
        if (post.content.case !== 'workout') return ofNewcomer(post)
        const { case: kind, value } = post.content
        const groupWorkoutId = shares.get(value.groupWorkoutId)
        return { ...ofNewcomer(post), content: { case: kind, value: { ...value, groupWorkoutId } } }
      })
      copy(tables.comments, original.comments.filter(isCopied), (comment) => ({
        ...ofNewcomer(comment),
        announcementId: posts.get(comment.announcementId) ?? comment.announcementId,
      }))
      copy(tables.likes, original.likes.filter(isCopied), (like) => ({
        ...ofNewcomer(like),
        parentId: posts.get(like.parentId) ?? like.parentId,
      }))
      copy(tables.messages, original.messages.filter(isCopied), ofNewcomer)
      copy(tables.availabilities, original.availabilities.filter(isCopied), ofNewcomer)
      copy(tables.journalResponses, original.responses.filter(isCopied), ofNewcomer)
      // The finished campaign counts nothing any more, so its participations are copied, too.
      for (const one of original.participations.filter(isCopied)) {
        const uid = people.get(one.uid) ?? 0
        const copied = { ...one, uid, days: one.days.map((day) => ({ ...day, uid })) }
        tables.participations.put(keyOf(copied), copied)
      }
    })
  }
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
