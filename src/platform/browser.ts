export interface Browser {
  /** Opens an address outside the app: a page, or a letter, call or message to somebody. False when it can't. */
  open(address: string): boolean
}

const page = /^https?:/i
const contact = /^(mailto|tel|sms):/i

export function createBrowser(open: Window['open'] = (...target) => window.open(...target)): Browser {
  return {
    open(address) {
      // The device hands a contact to its own app and leaves the page as it is; a new tab would stay empty.
      if (contact.test(address)) return open(address, '_self') !== null
      if (!page.test(address)) return false
      const opened = open(address, '_blank')
      if (opened) opened.opener = null
      return opened !== null
    },
  }
}
