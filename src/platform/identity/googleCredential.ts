/** The proof for the identity service that somebody has a Google account. */
export interface GoogleCredential {
  readonly idToken: string
  readonly accessToken?: string
}

/** Lets the user choose one of their Google accounts; nothing when they call it off. */
export type AskForGoogleCredential = () => Promise<GoogleCredential | undefined>
