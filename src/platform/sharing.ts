export interface Clipboard {
  /** Fails when the text could not be copied. */
  copy(text: string): Promise<void>
}

export interface ShareSheet {
  /** Settles when the sheet closes. Where there is no sheet the text is copied instead: say so to the user. */
  share(text: string): Promise<'shared' | 'dismissed' | 'copied'>
}

export const browserClipboard: Clipboard = {
  copy: async (text) => navigator.clipboard.writeText(text),
}

/** Unlike the web view's own clipboard, the phone's also takes a text that the gateway was slow to make. */
export const phoneClipboard: Clipboard = {
  async copy(text) {
    const { Clipboard } = await import('@capacitor/clipboard')
    await Clipboard.write({ string: text })
  },
}

export function browserShareSheet(clipboard: Clipboard): ShareSheet {
  return {
    async share(text) {
      try {
        await navigator.share({ text })
        return 'shared'
      } catch (error) {
        if (error instanceof DOMException && error.name === 'AbortError') return 'dismissed'
        await clipboard.copy(text)
        return 'copied'
      }
    },
  }
}

/** Android's web view has no share sheet of its own. */
export const phoneShareSheet: ShareSheet = {
  async share(text) {
    const { Share } = await import('@capacitor/share')
    try {
      await Share.share({ text })
      return 'shared'
    } catch (error) {
      if (error instanceof Error && error.message === 'Share canceled') return 'dismissed'
      throw error
    }
  },
}
