import { showToast } from '../design/toasts/toast'
import { unreachableText } from '../lib/unreachable'
import type { ShowFailure } from '../store/failures'

/** The one place where operations tell that they failed. */
export const showFailure: ShowFailure = async ({ message }, as) => {
  if (as === 'toast') return showToast(message)
  const { showErrorDialog } = await import('../design/dialogs/dialogs')
  void showErrorDialog('Error', message)
}

/** Says so when a tap does nothing because its code can't be loaded. Pages and parts see to that themselves. */
export function tellOfMissingCode(): void {
  const missing = new WeakSet<Error>()
  window.addEventListener('vite:preloadError', ({ payload }) => void missing.add(payload))
  window.addEventListener('unhandledrejection', ({ reason }) => {
    if (missing.has(reason)) showToast(unreachableText)
  })
}
