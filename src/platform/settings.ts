import type { FirebaseOptions } from 'firebase/app'

/** What a build is told about the world outside. Without any, everything is on the page's own origin. */
export interface Settings {
  /** Whether the local back end stands in for the outside services. */
  readonly local: boolean
  readonly development: boolean
  /** Names the data of this installation at the outside services. */
  readonly environment: string
  readonly gateway: string
  readonly firebase: FirebaseOptions
  /** Without a key there is no GIF picker. */
  readonly gifKey?: string
  readonly versionDocument: string
  readonly storeListing: string
  /** The host of the links that the link service makes. */
  readonly linkHost?: string
  readonly website: string
  readonly terms: string
  readonly privacy: string
  readonly releaseNotes: string
  /** Of teams that have chosen none. */
  readonly teamPicture: string
  /** The profile of Halvex itself. */
  readonly instagram: string
  /** Where rowing teams order their kit. */
  readonly shop: string
}

type Environment = Readonly<Record<string, unknown>>

export function readSettings(
  environment: Environment = import.meta.env,
  origin: string = globalThis.location?.origin ?? 'http://localhost',
): Settings {
  const read = (name: string) => {
    const value = environment[`VITE_${name}`]
    return typeof value === 'string' && value !== '' ? value : undefined
  }
  const apiKey = read('FIREBASE_API_KEY')
  const website = read('WEBSITE') ?? origin
  return {
    local: apiKey === undefined,
    development: environment.DEV === true,
    environment: 'prod',
    gateway: read('GATEWAY') ?? origin,
    firebase: {
      apiKey: apiKey ?? 'local',
      projectId: read('FIREBASE_PROJECT_ID') ?? 'halvex',
      appId: read('FIREBASE_APP_ID') ?? 'local',
      authDomain: read('FIREBASE_AUTH_DOMAIN'),
      storageBucket: read('FIREBASE_STORAGE_BUCKET') ?? 'halvex',
      messagingSenderId: read('FIREBASE_MESSAGING_SENDER_ID'),
      measurementId: read('FIREBASE_MEASUREMENT_ID'),
    },
    gifKey: read('GIF_KEY'),
    versionDocument: read('VERSION_DOCUMENT') ?? `${origin}/env.json`,
    storeListing: `https://play.google.com/store/apps/details?id=${read('APPLICATION_ID') ?? 'app.halvex'}`,
    linkHost: read('LINK_HOST'),
    website,
    terms: read('TERMS') ?? `${website}/terms`,
    privacy: read('PRIVACY') ?? `${website}/privacy`,
    releaseNotes: read('RELEASE_NOTES') ?? `${website}/updates`,
    teamPicture: read('TEAM_PICTURE') ?? `${website}/team.svg`,
    instagram: read('INSTAGRAM') ?? 'https://www.instagram.com/halvex',
    shop: read('SHOP') ?? website,
  }
}
