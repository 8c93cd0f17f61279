/*
 * Runs the Firebase identity service against the project's own back end, served over HTTP for each
 * test, so that client library, error sentences and server answers are checked together.
 * `beforeEach` rebuilds the back end, the server and the identity, which the tests share through
 * the variables below. A test steers the outside world through `googleAccount` and `before`, and
 * reads the results from `identity`, `seen` and the back end. Mails show up as console output,
 * from which `lastLink` and `openMail` take their links.
 */
import { deleteApp, getApps } from 'firebase/app'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { type Backend, createBackend } from '../../../backend/backend'
import { openData } from '../../../backend/data/data'
import type { HttpHandler } from '../../../backend/http'
import { createAccounts } from '../../../backend/identity/accounts'
import { identityHttp } from '../../../backend/identity/identityHttp'
import { serve } from '../../../backend/identity/testing'
import { setNow } from '../../lib/now'
import { waitFor } from '../../testing/waiting'
import { readSettings } from '../settings'
import { createFirebaseIdentity } from './firebaseIdentity'
import type { GoogleCredential } from './googleCredential'
import type { IdentityService, IdentityUser } from './identity'

let backend: Backend
let server: Awaited<ReturnType<typeof serve>>
let identity: IdentityService
/**
 * What the listener was handed, in order; `undefined` stands for nobody signed in.
 */
let seen: (IdentityUser | undefined)[]
/**
 * The answer of the Google prompt, read when the prompt is called, so a test can change it midway;
 * `undefined` means the user called it off.
 */
let googleAccount: GoogleCredential | undefined
/**
 * Gets a request ahead of the back end; returning `false` passes it on.
 */
let before: HttpHandler | undefined
let printed: ReturnType<typeof vi.spyOn>

/**
 * The token is plain JSON, which the local back end accepts in place of a signed one. Without a
 * name `JSON.stringify` leaves that field out.
 */
const google = (sub: string, email: string, name?: string) => ({
  idToken: JSON.stringify({ sub, email, name }),
})

beforeEach(async () => {
  printed = vi.spyOn(console, 'log').mockImplementation(() => {})
  backend = createBackend(await openData())
  before = undefined
  // The arrow looks `before` up at each request, so a test can set it while the server is already
  // running.
  server = await serve((...call) => before?.(...call) ?? false, identityHttp(backend))
  identity = createFirebaseIdentity(readSettings({}, server.address), async () => googleAccount)
  seen = []
  identity.listen((user) => seen.push(user))
  // The library reports its start with one `undefined`. Waiting for it keeps that event out of
  // what a test counts later.
  await waitFor(() => expect(seen).toEqual([undefined]))
})

afterEach(async () => {
  setNow()
  printed.mockRestore()
  // Firebase keeps its apps in a registry of the module, each with its own signed-in state.
  // Deleting them lets the next test start with nobody signed in and a new server address.
  await Promise.all(getApps().map(deleteApp))
  await server.close()
})

const lastLink = () => /http:\S+/.exec(String(printed.mock.lastCall))?.[0] ?? ''

/** Opens a link of a mail, the last one's, and sends its form. */
async function openMail(form: Record<string, string> = {}, link = lastLink()) {
  // The page is fetched before the form is sent, and fetching it doesn't use the link up. The form
  // goes out even when the page says that the link is dead, so a test can check that nothing
  // happens then.
  const page = await (await fetch(link)).text()
  const answer = await fetch(link, { method: 'POST', body: new URLSearchParams(form) })
  return { link, page, answer: await answer.text() }
}

test('a new account is signed in, and a forced refresh brings a new token to its listeners', async () => {
  // The mixed case is deliberate: the account must come out in lower case. The password has
  // exactly the 6 characters that are required.
  await identity.signUp('Ann@Example.org', 'rowing')

  expect(identity.current).toMatchObject({
    email: 'ann@example.org',
    providers: ['password'],
    isAnonymous: false,
  })
  const token = (await identity.getToken()) ?? ''
  expect(backend.tokens.verify(token)).toMatchObject({
    firebaseUid: identity.current?.uid,
    email: 'ann@example.org',
  })

  // Counted after the unforced `getToken` above, so the one extra event can come from the forced
  // refresh alone.
  const events = seen.length
  expect(await identity.getToken(true)).not.toBe(token)
  expect(seen.length).toBe(events + 1)

  await identity.signOut()
  expect(seen.at(-1)).toBeUndefined()
  expect(await identity.getToken()).toBeUndefined()
  await identity.signIn('ann@example.org', 'rowing')
  expect(identity.current?.email).toBe('ann@example.org')
})

// Each row has a name, a call, the expected code and a piece of the sentence. The calls are
// wrapped in functions because the table is built before `beforeEach` has made an identity.
test.each([
  ['a wrong password', () => identity.signIn('ann@example.org', 'wrong!'), 'unknown', /password is wrong/],
  [
    'an unknown address',
    () => identity.signIn('bea@example.org', 'rowing'),
    'invalidEmail',
    /doesn't have any sign-in/,
  ],
  [
    'a taken address',
    () => identity.signUp('ANN@example.org', 'rowing'),
    'emailAlreadyUsed',
    /already in use/,
  ],
  ['a short password', () => identity.signUp('bea@example.org', 'row'), 'unknown', /6 characters/],
  ['no address at all', () => identity.signUp('bea', 'rowing'), 'invalidEmail', /not valid/],
  ['a Google account not chosen', () => identity.signInWithGoogle(), 'canceled', /canceled/],
])('%s is told in a plain sentence', async (_, run, code, message) => {
  // Added straight to the back end, so the client is still signed out when the refused call runs.
  await createAccounts(backend).add({ email: 'ann@example.org', password: 'rowing' })
  // `beforeEach` doesn't reset this, so an account from another test could otherwise answer the
  // prompt.
  googleAccount = undefined
  await expect(run()).rejects.toMatchObject({ code, message: expect.stringMatching(message) })
  expect(identity.current).toBeUndefined()
})

test('Google leads its owner to the account of the same address, without the password of whoever typed it', async () => {
  const { uid } = await createAccounts(backend).add({ email: 'ann@example.org', password: 'rowing' })
  googleAccount = google('g1', 'ann@example.org', 'Ann van Lee')
  expect(await identity.signInWithGoogle()).toEqual({ givenName: 'Ann', familyName: 'Lee' })
  // The uid is that of the password account, yet `password` is no longer among its providers:
  // whoever made it never proved to own the address.
  expect(identity.current).toMatchObject({ uid, providers: ['google.com'] })

  await identity.reauthenticateWithGoogle()
  // Another Google account signs in to another uid, which the library reports as a mismatch; the
  // person signed in stays.
  googleAccount = google('g2', 'bea@example.org')
  await expect(identity.reauthenticateWithGoogle()).rejects.toThrow(
    'the Google account that you are signed in with',
  )
  expect(identity.current?.uid).toBe(uid)
})

test('changing the address needs a fresh sign-in and a free address', async () => {
  await createAccounts(backend).add({ email: 'bea@example.org' })
  await identity.signUp('ann@example.org', 'rowing')
  // Moves the clock 600,000 ms ahead, which makes the sign-in too old for a change of address.
  setNow(Date.now() + 10 * 60_000)
  await expect(identity.updateEmail('lee@example.org')).rejects.toThrow('log in again')
  await expect(identity.reauthenticate('ann@example.org', 'wrong!')).rejects.toThrow('password is wrong')
  // An address without an account gives `accountNotFound` here, while `signIn` answers
  // `invalidEmail` in the table above.
  await expect(identity.reauthenticate('cleo@example.org', 'rowing')).rejects.toMatchObject({
    code: 'accountNotFound',
  })
  await identity.reauthenticate('ann@example.org', 'rowing')
  await expect(identity.updateEmail('bea@example.org')).rejects.toMatchObject({ code: 'emailAlreadyUsed' })

  // Asked for while the old address still holds, so that its link can be shown to die with the
  // change.
  await identity.sendPasswordResetEmail('ann@example.org')
  expect(await identity.updateEmail('lee@example.org')).toBe('changed')
  expect(identity.current?.email).toBe('lee@example.org')
  expect((await openMail()).page).toContain('no longer works')
  await identity.signOut()
  await identity.signIn('lee@example.org', 'rowing')
})

test('where an address changes only by mail, its link changes it', async () => {
  await identity.signUp('ann@example.org', 'rowing')
  // Refuses the direct change alone. The request for a mail has another path and reaches the back
  // end.
  before = (_, response, url) => {
    if (!url.pathname.endsWith(':update')) return false
    // The library takes the part before the colon as its code, `auth/operation-not-allowed`, which
    // makes `updateEmail` ask for a mail instead.
    response
      .writeHead(400)
      .end(JSON.stringify({ error: { message: 'OPERATION_NOT_ALLOWED : Verify it first' } }))
    return true
  }
  expect(await identity.updateEmail('lee@example.org')).toBe('mailSent')
  expect(identity.current?.email).toBe('ann@example.org')
  expect((await openMail()).answer).toContain('Done')
  await identity.signIn('lee@example.org', 'rowing')
})

test('a forgotten password is replaced over the link in a mail, once', async () => {
  // The apostrophe and the ampersand check that the address is escaped in the page of the link.
  await identity.signUp("o'neil&@example.org", 'rowing')
  // Somebody at the unlocked phone asks for another address.
  const asked = { requestType: 'VERIFY_AND_CHANGE_EMAIL', newEmail: 'thief@example.org' }
  // Sent by hand, because `updateEmail` would first try to change the address directly.
  await fetch(`${server.address}/identitytoolkit.googleapis.com/v1/accounts:sendOobCode`, {
    method: 'POST',
    body: JSON.stringify({ ...asked, idToken: await identity.getToken() }),
  })
  // Kept now, since the next mail replaces what `lastLink` finds.
  const changeOfAddress = lastLink()
  await identity.sendPasswordResetEmail("o'neil&@example.org")
  // A refused password must not use the link up: the same one works with `sculling` below, and is
  // dead after that.
  const short = await openMail({ password: 'row' })
  expect(short.page).toContain('o&#39;neil&amp;@example.org')
  expect(short.answer).toContain('at least 6 characters')
  expect((await openMail({ password: 'sculling' })).answer).toContain('Done')
  expect((await openMail({ password: 'stolen' })).page).toContain('no longer works')

  // Whoever was signed in with the old password no longer is, nor has a link that changes the account.
  expect((await openMail({}, changeOfAddress)).page).toContain('no longer works')
  // The refresh is refused as `user-token-expired`, upon which the library signs the person out
  // itself.
  await expect(identity.getToken(true)).rejects.toThrow('signed out')
  expect(identity.current).toBeUndefined()
  await expect(identity.signIn("o'neil&@example.org", 'rowing')).rejects.toThrow('password is wrong')
  await identity.signIn("o'neil&@example.org", 'sculling')
})

test('a deleted account is gone', async () => {
  await identity.signUp('ann@example.org', 'rowing')
  await identity.deleteAccount()
  expect(seen.at(-1)).toBeUndefined()
  await expect(identity.signIn('ann@example.org', 'rowing')).rejects.toMatchObject({ code: 'invalidEmail' })
  // Signing up again shows that the address is free after the deletion.
  await identity.signUp('ann@example.org', 'sculling')
})

test('without a connection a call hears at once that Halvex can’t be reached', async () => {
  await identity.signUp('ann@example.org', 'rowing')
  await server.close()
  // Comes from the token that the library still holds, so it needs no server; the forced refresh
  // below does.
  expect(await identity.getToken()).toBeTruthy()
  await expect(identity.getToken(true)).rejects.toThrow('Halvex can’t be reached')
  expect(identity.current?.email).toBe('ann@example.org')
})
