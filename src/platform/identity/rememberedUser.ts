interface RememberedUser {
  readonly uid: string
  readonly stsTokenManager: {
    readonly accessToken: string
    readonly expirationTime: number
  }
}

/**
 * The person whom the identity library keeps signed in on this device, read from its own record: the library tells of
 * them only after it has asked over the network. Should that record change its form some day, nobody is found.
 */
function rememberedUser(): RememberedUser | undefined {
  try {
    const key = Object.keys(localStorage).find((name) => name.startsWith('firebase:authUser:'))
    return key && JSON.parse(localStorage.getItem(key) ?? '')
  } catch {
    return undefined
  }
}

export const rememberedId = (): string | undefined => rememberedUser()?.uid

/** The ID token of that person, unless it ends within a minute. */
export function rememberedToken(): string | undefined {
  const { accessToken, expirationTime = 0 } = rememberedUser()?.stsTokenManager ?? {}
  return expirationTime > Date.now() + 60_000 ? accessToken : undefined
}
