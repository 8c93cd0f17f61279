import type { Settings } from './settings'

/** The one Firebase app of the page, loaded by the first service that needs it. */
export async function firebaseApp({ firebase }: Settings) {
  const { getApps, initializeApp } = await import('firebase/app')
  return getApps()[0] ?? initializeApp(firebase)
}
