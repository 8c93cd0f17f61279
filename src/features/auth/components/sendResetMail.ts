import { showErrorDialog } from '../../../design/dialogs/dialogs'
import { quietly } from '../../../store/operation'
import type { AppDispatch } from '../../../store/types'
import { SendResetPasswordEmail } from '../authOperations'

/** Sends somebody the way to a new password. Returns whether it is under way; otherwise they have been told. */
export async function sendResetMail(dispatch: AppDispatch, email: string): Promise<boolean> {
  const result = await dispatch(quietly(SendResetPasswordEmail({ email })))
  if (SendResetPasswordEmail.fulfilled.match(result)) return true
  await showErrorDialog('Error', 'Please try again later.')
  return false
}
