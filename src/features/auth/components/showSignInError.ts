import { showErrorDialog } from '../../../design/dialogs/dialogs'
import type { Failure } from '../../../lib/failure'

/** Says why somebody isn't signed in, unless they called it off themselves. */
export function showSignInError(title: string, { message, code }: Failure): void {
  if (code !== 'canceled') void showErrorDialog(title, message)
}
