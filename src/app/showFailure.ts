import { showToast } from '../design/toasts/toast'
import { unreachableText } from '../lib/unreachable'
import type { ShowFailure } from '../store/failures'

/** The one place where operations tell that they failed. */
export const showFailure: ShowFailure = async ({ message }, as) => {
  if (as === 'toast') return showToast(message)
  const { showErrorDialog } = await import('../design/dialogs/dialogs')
  void showErrorDialog('Error', message)
}

/**
 * Takes code that can't be loaded for what it is, a line that is down: what needs it says so, and is tried again like a call.
 * So does a tap that does nothing because of it. Pages and parts see to that themselves.
 */
export function tellOfMissingCode(): void {
  const missing = new WeakSet<Error>()
  window.addEventListener('vite:preloadError', ({ payload }) => {
    missing.add(
      // Its name tells crash reports what went wrong.
      Object.assign(payload, { name: String(payload), message: unreachableText, code: 'unavailable' }),
    )
  })
  window.addEventListener('unhandledrejection', ({ reason }) => {
    if (missing.has(reason)) showToast(unreachableText)
  })
}
