import { onceAtATime } from '../../lib/onceAtATime'

/** Lets people scan the way into the selected team, as its athletes. */
export const QrCodeSheet = {
  show: onceAtATime(async () => {
    const { showQrCode } = await import('./components/QrCode')
    await showQrCode()
  }),
}
