import type { User } from 'firebase/auth'
import type { IdentityUser } from './identity'

type Person = Pick<User, 'uid' | 'email' | 'displayName' | 'photoURL' | 'isAnonymous' | 'providerData'>

interface PersonOnDevice extends Person {
  readonly stsTokenManager: {
    readonly accessToken: string
    readonly expirationTime: number
  }
}

export const toIdentityUser = ({
  uid,
  email,
  displayName,
  photoURL,
  isAnonymous,
  providerData,
}: Person): IdentityUser => ({
  uid,
  email: email ?? undefined,
  displayName: displayName ?? undefined,
  photoUrl: photoURL ?? undefined,
  isAnonymous,
  providers: providerData.map(({ providerId }) => providerId),
})

/**
 * Looks at the person whom the identity library keeps signed in on this device, in its own record: the library tells of
 * them only after it has asked over the network. Should that record change its form some day, nobody is found.
 */
function remembered<Found>(read: (person: PersonOnDevice) => Found): Found | undefined {
  try {
    const key = Object.keys(localStorage).find((name) => name.startsWith('firebase:authUser:'))
    return key === undefined ? undefined : read(JSON.parse(localStorage.getItem(key) ?? ''))
  } catch {
    return undefined
  }
}

export const rememberedUser = (): IdentityUser | undefined => remembered(toIdentityUser)

/** The ID token of that person, unless it ends within a minute. */
export const rememberedToken = (): string | undefined =>
  remembered(({ stsTokenManager: { accessToken, expirationTime } }) =>
    expirationTime > Date.now() + 60_000 ? accessToken : undefined,
  )
