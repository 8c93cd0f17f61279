import { getApps, initializeApp } from 'firebase/app'
import type { Settings } from './settings'

/** The one Firebase app of the page, made by the first service that needs it. */
export const firebaseApp = ({ firebase }: Settings) => getApps()[0] ?? initializeApp(firebase)
