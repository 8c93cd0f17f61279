import { createAction } from '@reduxjs/toolkit'
import { isFlag, isText, type LocalStore } from '../../platform/localStore'
import { guestLoad, guestOperation, quietly } from '../../store/operation'
import type { GuestState } from '../../store/state'
import type { AppDispatch, Guest, StoreExtra } from '../../store/types'
import { invitedRole } from '../groups/groupsSelectors'
import { isPartial, storableImage } from '../users/user'
import { signedIn, UpdateUserProfile } from '../users/usersOperations'
import { selectCurrentUser } from './authSelectors'
import { DeleteNotificationToken, ListenForNotificationTokens } from './notificationTokensOperations'
import { findSession } from './session'

/** Somebody's own data, before they have an account. */
export interface RegisterInfo {
  readonly firstName: string
  readonly lastName: string
  readonly email?: string
  readonly phone?: string
  readonly bio?: string
  readonly interest?: string
  readonly profileImage?: string
  readonly teamCode?: string
}

/** Keeps what was entered while signing up; `clearAll` begins anew. */
export const UpdateRegistrationInfo = createAction<Partial<RegisterInfo> & { clearAll?: boolean }>(
  'UpdateRegistrationInfo',
)

/** Whether the page is due that tells of the deleted account. */
export const SetRecentlyDeletedPage = createAction<boolean>('SetRecentlyDeletedPage')

/**
 * Finds out who is signed in, and their teams. The app begins with it; afterwards it runs by itself whenever that
 * changes. Pages that need to know wait for its end.
 */
export const InitializeApp = guestLoad('InitializeApp', (_, { services }) => findSession(services))

const accountOperations = ['InitializeApp']

/**
 * An operation that changes who is signed in, and sees to what follows from it. Meanwhile the app doesn't follow the
 * identity service by itself, or it would load everything twice.
 */
const accountOperation: typeof guestOperation = (name, run, options) => {
  accountOperations.push(name)
  return guestOperation(name, run, { ...options, outdates: false })
}

export const isAccountChanging = ({ pendingActions }: GuestState): boolean =>
  accountOperations.some((name) => pendingActions[name])

const isSameEmail = (one: string | undefined, other: string) =>
  one?.toLowerCase() === other.trim().toLowerCase()

interface Credentials {
  readonly email: string
  readonly password: string
}

/** Logs in, or with `isCreate` signs up. */
export const LoginWithEmailAndPassword = accountOperation(
  'LoginWithEmailAndPassword',
  async (
    { email, password, isCreate }: Credentials & { isCreate?: boolean },
    { services: { identity }, dispatch },
  ) => {
    // The sign-up itself may have worked a moment ago, when only what follows it failed.
    const isThere = isCreate && isSameEmail(identity.current?.email, email)
    if (!isThere) await (isCreate ? identity.signUp(email, password) : identity.signIn(email, password))
    await dispatch(InitializeApp()).unwrap()
  },
  { failure: 'dialog' },
)

export const LoginWithGoogle = accountOperation(
  'LoginWithGoogle',
  async (_, { services: { identity }, dispatch }) => {
    const { givenName, familyName } = await identity.signInWithGoogle()
    const { user } = await dispatch(InitializeApp()).unwrap()
    if (!user || !isPartial(user)) return
    dispatch(
      UpdateRegistrationInfo({
        ...(givenName && { firstName: givenName.trim() }),
        ...(familyName && { lastName: familyName.trim() }),
      }),
    )
  },
  { failure: 'dialog' },
)

/** Makes a user of whoever has signed up, and with a team a member of it. After a failure it can be run again. */
export const CreateAccount = accountOperation(
  'CreateAccount',
  async ({ groupId }: { groupId?: number }, { state, getState, services: { identity, users }, dispatch }) => {
    const { current } = identity
    if (!current) throw new Error('Please log in again')
    const { teamCode, profileImage, email, ...info } = state.auth.info
    const user = await users.createUser({
      ...info,
      email: email?.trim() || current.email,
      image: storableImage(profileImage) ?? storableImage(current.photoUrl),
      groupId,
      role: groupId === undefined ? undefined : invitedRole(state, groupId),
    })
    await users.createConsent(user.email ?? '')
    // The gateway tells the identity service of the user, so the next token says more.
    await identity.getToken(true)
    await dispatch(InitializeApp()).unwrap()
    // A picture whose upload has ended meanwhile.
    const { profileImage: image } = getState().auth.info
    if (image !== profileImage) void dispatch(UpdateUserProfile({ uid: user.id, info: { image } }))
  },
  { failure: 'dialog' },
)

export const SignOut = accountOperation('SignOut', async (_, { state, services: { identity }, dispatch }) => {
  // Another window may have signed in somebody else, who stays so.
  const user = selectCurrentUser(state)
  const isOurs = !user || user.firebaseId === identity.current?.uid
  if (!isOurs) return
  if (user && !isPartial(user)) await dispatch(DeleteNotificationToken())
  await identity.signOut()
})

export const SendResetPasswordEmail = guestOperation(
  'SendResetPasswordEmail',
  ({ email }: { email: string }, { services }) => services.identity.sendPasswordResetEmail(email),
  { failure: 'dialog' },
)

// These two prove who is there, and do nothing else.
export const ReauthenticateWithEmailAndPassword = guestOperation(
  'ReauthenticateWithEmailAndPassword',
  ({ email, password }: Credentials, { services }) => services.identity.reauthenticate(email, password),
  { failure: 'dialog' },
)

export const ReauthenticateWithGoogle = guestOperation(
  'ReauthenticateWithGoogle',
  (_, { services }) => services.identity.reauthenticateWithGoogle(),
  { failure: 'dialog' },
)

/** Addresses that were asked for, until the link in the mail to them has been opened. */
const wantedEmails = (localStore: LocalStore) => localStore.open('wantedEmail', isText)

/**
 * Changes the address that the user logs in with and the one in their profile. It may first take the link in a mail to
 * the new address: then the profile follows at the next login.
 */
export const UpdateUserEmail = guestOperation(
  'UpdateUserEmail',
  async ({ newEmail }: { newEmail: string }, { state, services: { identity, localStore }, dispatch }) => {
    const { id: uid } = signedIn(state)
    // The identity service has the new address already when only the profile failed the last time.
    const isChanged = isSameEmail(identity.current?.email, newEmail)
    const change = isChanged ? 'changed' : await identity.updateEmail(newEmail)
    if (change === 'mailSent') wantedEmails(localStore).set(uid, newEmail)
    else {
      await dispatch(quietly(UpdateUserProfile({ uid, info: { email: newEmail } }))).unwrap()
      // The new address has signed out all devices but this one, and ended the pushes to all.
      void dispatch(ListenForNotificationTokens())
    }
    return change
  },
  { failure: 'dialog' },
)

/** Takes an address over into the profile once the user has logged in with it. */
export const finishEmailChange =
  () =>
  async (
    dispatch: AppDispatch<Guest>,
    getState: () => GuestState,
    { services: { identity, localStore } }: StoreExtra<Guest>,
  ): Promise<void> => {
    const { id: uid } = signedIn(getState())
    const email = wantedEmails(localStore).get(uid)
    if (email === undefined || !isSameEmail(identity.current?.email, email)) return
    const update = await dispatch(quietly(UpdateUserProfile({ uid, info: { email } })))
    if (UpdateUserProfile.fulfilled.match(update)) wantedEmails(localStore).delete(uid)
  }

/** The sign-ins whose account was deleted, until they are deleted too. */
export const unfinishedDeletions = (localStore: LocalStore) => localStore.open('unfinishedDeletion', isFlag)

/** Deletes the user, then their sign-in. Where it fails half-way, running it again finishes it. */
export const DeleteAccount = accountOperation(
  'DeleteAccount',
  async (_, { state, services: { localStore, identity, users } }) => {
    const { id, firebaseId } = signedIn(state)
    unfinishedDeletions(localStore).set(firebaseId, true)
    await users.deleteUser(id)
    await identity.deleteAccount().catch((error) => {
      // Gone already: only the answer was lost the last time.
      if (identity.current) throw error
    })
    unfinishedDeletions(localStore).delete(firebaseId)
  },
  { failure: 'dialog' },
)
