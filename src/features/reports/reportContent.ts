import { showHXDialog } from '../../design/dialogs/HXDialog'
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
    void dispatch(quietly(SendReport({ ...item, reason }))).then((result) =>
      showHXDialog(
        SendReport.fulfilled.match(result)
          ? {
              title: 'Report Submitted',
              bodyText: 'Your coaches will be notified. Thanks for looking out for your team.',
              acceptText: 'Ok',
            }
          : { title: 'Error', bodyText: 'Please try again later.', acceptText: 'Ok' },
      ),
    )
    return true
  }
