import { createInbox, type Unsubscribe } from './inbox'
import type { Settings } from './settings'

export interface Links {
  /**
   * Hands over the address that opened the app, then every one opened later. In a browser the first is the page's own
   * address, so take only what you know.
   */
  listen(listener: (address: string) => void): Unsubscribe
}

export function browserLinks(address: string): Links {
  return createInbox((deliver) => deliver(address))
}

/** The phone and the link service also tell of the link that started the app. */
export function phoneLinks({ linkHost }: Settings): Links {
  return createInbox((deliver) => {
    void import('@capacitor/app').then(({ App }) =>
      App.addListener('appUrlOpen', ({ url }) => {
        // The link service says what its own short links stand for.
        if (!linkHost || !url.startsWith(`https://${linkHost}/`)) deliver(url)
      }),
    )
    if (!linkHost) return
    // The link service also remembers a link for somebody who had to install the app first.
    void import('capacitor-branch-deep-links').then(({ BranchDeepLinks }) =>
      BranchDeepLinks.addListener('init', ({ referringParams }) => {
        const address: unknown = referringParams.$canonical_url
        if (typeof address === 'string') deliver(address)
      }),
    )
  })
}
