import { showHXDialog } from '../../design/dialogs/HXDialog'
import { isGone, reasonOf } from '../../lib/failure'
import { toFailure } from '../../store/failures'
import { quietly } from '../../store/operation'
import type { AppDispatch } from '../../store/types'
import { showReportDialog } from './ReportDialog'
import type { Reportable } from './report'
import { SendReport } from './reportsOperations'

/**
 * Lets the user report something to their coaches, and says how it went. Gives whether they went through with it, as
 * soon as that is decided:
 *
 *     await dispatch(reportContent({ type: 'announcement', reportedId: announcement.id }))
 */
export const reportContent =
  (item: Reportable) =>
  async (dispatch: AppDispatch): Promise<boolean> => {
    const reason = await showReportDialog()
    if (!reason) return false
    void dispatch(send({ ...item, reason }))
    return true
  }

/** A reason is written only once, however often it takes to send it. */
const send =
  (report: Parameters<typeof SendReport>[0]) =>
  async (dispatch: AppDispatch): Promise<void> => {
    const result = await dispatch(quietly(SendReport(report)))
    if (SendReport.fulfilled.match(result)) {
      await showHXDialog({
        title: 'Report Submitted',
        bodyText: 'Your coaches will be notified. Thanks for looking out for your team.',
        acceptText: 'Ok',
      })
      return
    }
    const failure = toFailure(result.error)
    if (failure.code === 'canceled') return
    const isWanted = await showHXDialog({
      title: 'Error',
      bodyText: reasonOf(failure, 'Please try again later.'),
      ...(isGone(failure) ? { acceptText: 'Ok' } : { acceptText: 'Try Again', denyText: 'Ok' }),
    })
    if (isWanted && !isGone(failure)) await dispatch(send(report))
  }
