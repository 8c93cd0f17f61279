import { showToast } from '../design/toasts/toast'
import type { ShowFailure } from '../store/failures'

/** The one place where operations tell that they failed. */
export const showFailure: ShowFailure = async ({ message }, as) => {
  if (as === 'toast') return showToast(message)
  const { showErrorDialog } = await import('../design/dialogs/dialogs')
  void showErrorDialog('Error', message)
}
