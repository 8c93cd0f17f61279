/** Lets people scan the way into the selected team, as its athletes. */
export const QrCodeSheet = {
  async show(): Promise<void> {
    const { showQrCode } = await import('./components/QrCode')
    await showQrCode()
  },
}
