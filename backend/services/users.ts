import { create } from '@bufbuild/protobuf'
import { FieldMaskSchema, timestampFromMs } from '@bufbuild/protobuf/wkt'
import { Code } from '@connectrpc/connect'
import { type User, UserSchema, Users } from '../../protocol/gen/halvex/app/v3/users_pb'
import { now } from '../../src/lib/now'
import { accountabilityOf } from '../accountability'
import { deleteAccount } from '../accountDeletion'
import type { Identity } from '../identity/tokens'
import { joinTeam } from '../joining'
import { memoized } from '../memoized'
import { addUser, isCoachOf, keepLook, restrictedFields, visibleTo } from '../people'
import { membershipIn, membersOf, refuse, requireRole } from '../rights'
import { type Caller, service } from '../service'
import { readersOf } from '../shown'
import { masked } from '../updates'

/** Since when somebody is there tells `getUser`: in a large team it would be a third of the work to read the list. */
const listed = memoized(({ createdAt, updatedAt, lastModifiedByUid, ...user }: User): User => user)

const coachesMayChange = [
  ...restrictedFields,
  'firstName',
  'lastName',
  'dateOfBirth',
  'sex',
  'bio',
  'image',
  'hometown',
  'country',
  'position',
  'highSchoolGraduationYear',
]

const onlyTheyMayChange = [
  'email',
  'primaryGroup',
  'notificationsOptIn',
  'settings.notifyChat',
  'settings.notifyLikes',
  'settings.notifyComments',
  'settings.notifyChainComments',
  'settings.notifyPosts',
  'settings.notifySchedule',
  'settings.status',
  'settings.end',
]

/** Everybody has one user, which they and their coaches look after. */
export const users = service(Users, (backend) => {
  const { tables } = backend

  const userOf = ({ firebaseUid }: Identity) => tables.users.by('firebaseUid', firebaseUid)[0]

  function seen(caller: Caller, uid: number | undefined): User {
    const stored = tables.users.get(uid ?? 0)
    const [user] = visibleTo(tables, caller.uid, stored ? [stored] : [])
    if (!user) throw refuse('User not found', Code.NotFound)
    return user
  }

  return {
    searchUser({ firebaseUid }, caller) {
      if (firebaseUid !== caller.firebaseUid) throw refuse('Everybody finds only themselves.')
      if (!userOf(caller)) throw refuse('There is no user yet.', Code.NotFound)
      return seen(caller, caller.uid)
    },

    createUser({ $typeName, $unknown, groupId, role, teamName, roleString, ...profile }, caller) {
      if (!userOf(caller)) {
        const { firebaseUid, email = profile.email } = caller
        addUser(tables, { ...profile, email, firebaseUid, primaryGroup: groupId })
        if (groupId) joinTeam(backend, caller, { groupId, role })
      }
      return seen(caller, caller.uid)
    },

    /** With a team, how reliable they are there comes along. */
    getUser({ uid, groupId }, caller) {
      const user = seen(caller, uid)
      const membership = readersOf(tables, groupId).has(caller.uid) && membershipIn(tables, uid, groupId)
      return { ...user, accountability: membership ? accountabilityOf(tables, membership) : undefined }
    },

    listUsers({ groupId, userIds }, caller) {
      if (groupId) requireRole(tables, caller, groupId)
      const ids = groupId ? membersOf(tables, groupId) : new Set(userIds)
      const people = [...ids].flatMap((id) => tables.users.get(id) ?? [])
      return { users: visibleTo(tables, caller.uid, people).map((user) => listed(user)) }
    },

    updateUser(request, caller) {
      const stored = tables.users.get(request.uid ?? 0)
      if (!stored?.uid) throw refuse('User not found', Code.NotFound)
      const isSelf = stored.uid === caller.uid
      if (!isSelf && !isCoachOf(tables, caller.uid, stored.uid))
        throw refuse('Only they and their coaches can change this.')

      // Muted chats come as what is added and what is taken away.
      const paths = (request.updateMask?.paths ?? []).filter((path) => !isSelf || path !== 'mutedChats')
      const user = masked(
        UserSchema,
        stored,
        { ...request, updateMask: create(FieldMaskSchema, { paths }) },
        isSelf ? [...coachesMayChange, ...onlyTheyMayChange] : coachesMayChange,
      )
      if (isSelf && user.settings && request.updateMask?.paths.includes('mutedChats')) {
        const { muteChat, unmuteChat } = request
        const kept = user.settings.mutedChats.filter((id) => !unmuteChat.includes(id))
        user.settings.mutedChats = [...new Set([...kept, ...muteChat])]
      }

      if (paths.includes('firstName') && !user.firstName?.trim())
        throw refuse('Everybody needs a name.', Code.InvalidArgument)
      const isTheirs = !caller.email || user.email?.toLowerCase() === caller.email.toLowerCase()
      if (paths.includes('email') && !isTheirs)
        throw refuse('This isn’t the address that you log in with.', Code.InvalidArgument)
      if (paths.includes('primaryGroup') && user.primaryGroup) requireRole(tables, caller, user.primaryGroup)
      user.lastModifiedByUid = caller.uid
      user.updatedAt = timestampFromMs(now())
      tables.users.put(stored.uid, user)
      keepLook(backend, stored, user)
      return seen(caller, stored.uid)
    },

    deleteUser({ uid }, caller) {
      const user = userOf(caller)
      // Gone already: the app asks again while the identity is still there.
      if (!user) return {}
      if (user.uid !== uid) throw refuse('Everybody deletes only their own account.')
      deleteAccount(backend, user)
      return {}
    },
  }
})
