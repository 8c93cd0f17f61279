import type { IncomingMessage, ServerResponse } from 'node:http'
import type { Backend } from '../backend'
import { HttpError, type HttpHandler, readBody, readJson, sendJson } from '../http'
import { type PlainPage, sendPlainPage } from '../plainPage'
import { type Account, createAccounts, refusal } from './accounts'
import { createMails, type Mail } from './mails'
import { createSessions } from './sessions'

type Fields = Readonly<Record<string, unknown>>
type Method = (fields: Fields, origin: string) => object | Promise<object>

const text = (value: unknown) => (typeof value === 'string' ? value : '')

/** Identity as the client library calls it in its emulator mode, with the service's own answers and refusals. */
export function identityHttp(backend: Backend): HttpHandler {
  const accounts = createAccounts(backend)
  const sessions = createSessions(backend, accounts)
  const mails = createMails(backend)

  /** Ends all that opens an account, when a new password or address does: whoever had a way in keeps none. */
  function closeAccount(uid: string) {
    sessions.endAll(uid)
    mails.endAll(uid)
  }

  const methods: Readonly<Record<string, Method>> = {
    async signUp({ email, password }) {
      const account = await accounts.add({ email: text(email), password: text(password) })
      return sessions.start(account, 'password')
    },

    async signInWithPassword({ email, password }) {
      const account = accounts.findByEmail(text(email))
      if (!account) throw refusal('EMAIL_NOT_FOUND')
      if (!(await accounts.hasPassword(account, text(password)))) throw refusal('INVALID_PASSWORD')
      return sessions.start(account, 'password')
    },

    signInWithIdp({ postBody, autoCreate }) {
      const google = readGoogleCredential(new URLSearchParams(text(postBody)))
      const before = accounts.findByEmail(google.email)
      const account = accounts.findOrAddGoogle(google, autoCreate !== false)
      if (before?.password && !account.password) closeAccount(account.uid)
      return { ...sessions.start(account, 'google.com'), providerId: 'google.com' }
    },

    lookup: ({ idToken }) => ({ users: [describe(sessions.accountOf(text(idToken)))] }),

    async update({ idToken, email, password }) {
      const account = sessions.accountOf(text(idToken), { recently: true })
      if (!email && !password) throw refusal('OPERATION_NOT_ALLOWED')
      if (email) accounts.setEmail(account, text(email), false)
      if (password) await accounts.setPassword(account.uid, text(password))
      closeAccount(account.uid)
      return sessions.start(accounts.get(account.uid) ?? account, 'password')
    },

    delete({ idToken }) {
      const { uid } = sessions.accountOf(text(idToken), { recently: true })
      closeAccount(uid)
      accounts.delete(uid)
      return {}
    },

    sendOobCode({ requestType, email, idToken, newEmail }, origin) {
      if (requestType === 'PASSWORD_RESET') {
        const account = accounts.findByEmail(text(email))
        if (!account) throw refusal('EMAIL_NOT_FOUND')
        mails.send(account, account.email, 'password', origin)
        return { email: account.email }
      }
      if (requestType !== 'VERIFY_EMAIL' && requestType !== 'VERIFY_AND_CHANGE_EMAIL')
        throw refusal('INVALID_REQ_TYPE')
      const account = sessions.accountOf(text(idToken))
      const address =
        requestType === 'VERIFY_EMAIL' ? account.email : accounts.freeAddress(text(newEmail), account.uid)
      mails.send(account, address, 'email', origin)
      return { email: account.email }
    },
  }

  async function openMail(request: IncomingMessage, response: ServerResponse, url: URL) {
    const mail = mails.find(url.searchParams.get('oobCode') ?? '')
    const owner = mail && accounts.get(mail.uid)
    // A mailbox that the account has left can't change its password any more.
    if (!owner || (mail.purpose === 'password' && mail.to !== owner.email)) {
      sendPlainPage(response, 410, {
        title: 'This link no longer works',
        text: 'It was used before, or it is too old. Ask for a new one in the app.',
      })
    } else if (request.method !== 'POST') {
      sendPlainPage(response, 200, questions[mail.purpose](mail))
    } else {
      try {
        await settle(mail, owner, new URLSearchParams((await readBody(request)).toString()))
        sendPlainPage(response, 200, { title: 'Done', text: 'You can go back to Halvex and log in.' })
      } catch (error) {
        if (!(error instanceof HttpError)) throw error
        sendPlainPage(response, 400, { ...questions[mail.purpose](mail), text: reasonOf(error.message) })
      }
    }
  }

  async function settle(mail: Mail, owner: Account, form: URLSearchParams) {
    if (mail.purpose === 'password') await accounts.setPassword(mail.uid, form.get('password') ?? '')
    else accounts.setEmail(owner, mail.to, true)
    closeAccount(mail.uid)
    await backend.data.saved()
  }

  return async (request, response, url) => {
    const origin = `http://localhost:${request.socket.localPort}`
    const [, name = ''] = /^\/identitytoolkit\.googleapis\.com\/v1\/accounts:(\w+)$/.exec(url.pathname) ?? []
    const method = Object.hasOwn(methods, name) ? methods[name] : undefined
    if (method) {
      await answer(response, async () => method(await readJson(request), origin))
    } else if (url.pathname === '/securetoken.googleapis.com/v1/token') {
      const form = new URLSearchParams((await readBody(request)).toString())
      await answer(response, () => sessions.refresh(form.get('refresh_token') ?? ''))
    } else if (url.pathname === '/emulator/google-accounts') {
      sendJson(response, 200, accounts.all().filter(canSignIn).map(googleClaims))
    } else if (url.pathname === '/emulator/action') {
      await openMail(request, response, url)
    } else {
      return false
    }
    return true
  }

  async function answer(response: ServerResponse, run: () => object | Promise<object>) {
    try {
      const result = await run()
      await backend.data.saved()
      sendJson(response, 200, result)
    } catch (error) {
      if (!(error instanceof HttpError)) throw error
      sendJson(response, error.status, { error: { code: error.status, message: error.message } })
    }
  }
}

/** An account as the service describes it to its owner. */
function describe({
  uid,
  email,
  emailVerified,
  displayName,
  photoUrl,
  password,
  googleId,
  createdAt,
}: Account) {
  const profile = { email, displayName, photoUrl }
  return {
    ...profile,
    localId: uid,
    emailVerified,
    createdAt: String(createdAt),
    providerUserInfo: [
      ...(password ? [{ ...profile, providerId: 'password', rawId: email }] : []),
      ...(googleId ? [{ ...profile, providerId: 'google.com', rawId: googleId }] : []),
    ],
  }
}

const canSignIn = ({ password, googleId }: Account) => Boolean(password || googleId)

/** The demo's accounts as if each had one at Google; the app sends the chosen one back as an unsigned ID token. */
const googleClaims = ({ uid, googleId = uid, email, displayName, photoUrl }: Account) => ({
  sub: googleId,
  email,
  name: displayName,
  picture: photoUrl,
})

function readGoogleCredential(credential: URLSearchParams) {
  if (credential.get('providerId') !== 'google.com') throw refusal('OPERATION_NOT_ALLOWED')
  let claims: Fields
  try {
    claims = JSON.parse(credential.get('id_token') ?? '')
  } catch {
    throw refusal('INVALID_IDP_RESPONSE')
  }
  if (!text(claims?.sub) || !text(claims.email)) throw refusal('INVALID_IDP_RESPONSE')
  return {
    id: text(claims.sub),
    email: text(claims.email),
    displayName: text(claims.name) || undefined,
    photoUrl: text(claims.picture) || undefined,
  }
}

const questions: Readonly<Record<Mail['purpose'], (mail: Mail) => PlainPage>> = {
  password: ({ to }) => ({
    title: 'Set a new password',
    text: `For the Halvex account of ${to}.`,
    button: 'Save password',
    asksPassword: true,
  }),
  email: ({ to }) => ({
    title: 'Confirm your email address',
    text: `${to} becomes the address of your Halvex account.`,
    button: 'Confirm',
  }),
}

/** Why a link's form wasn't taken, in words for the page. */
const reasonOf = (code: string) =>
  code === 'EMAIL_EXISTS'
    ? 'Another account has taken this address meanwhile.'
    : 'The password needs at least 6 characters.'
