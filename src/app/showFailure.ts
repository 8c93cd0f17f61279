import { showErrorDialog } from '../design/dialogs/dialogs'
import { showToast } from '../design/toasts/toast'
import type { ShowFailure } from '../store/failures'

/** The one place where operations tell that they failed. */
export const showFailure: ShowFailure = ({ message }, as) => {
  if (as === 'dialog') void showErrorDialog('Error', message)
  else showToast(message)
}
