/**
 * The id of whoever the identity library keeps signed in on this device. It tells it itself only after it has asked over
 * the network. Where it keeps people in another way some day, nobody is found.
 */
export function rememberedUser(): string | undefined {
  try {
    const key = Object.keys(localStorage).find((name) => name.startsWith('firebase:authUser:'))
    return key && JSON.parse(localStorage.getItem(key) ?? '').uid
  } catch {
    return undefined
  }
}
