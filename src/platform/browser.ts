export interface Browser {
  /** Opens an address outside the app: a page, or a letter, call or message to somebody. False when it can't. */
  open(address: string): boolean
  /**
   * Opens a page whose address had to be asked for after the press that wants it. Safari opens no further window then, so
   * that page takes the place of the app.
   */
  openLate(address: string): boolean
}

const page = /^https?:/i
const contact = /^(mailto|tel|sms):/i

export function createBrowser(open: Window['open'] = (...target) => window.open(...target)): Browser {
  const browser = {
    open(address: string) {
      // The device hands a contact to its own app and leaves the page as it is; a new tab would stay empty.
      if (contact.test(address)) return open(address, '_self') !== null
      if (!page.test(address)) return false
      const opened = open(address, '_blank')
      if (opened) opened.opener = null
      return opened !== null
    },
    openLate: (address: string) =>
      browser.open(address) || (page.test(address) && open(address, '_self') !== null),
  }
  return browser
}
