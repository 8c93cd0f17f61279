import type { AppState } from '../../app/state'
import { showHXBottomSheet } from '../../design/sheets/HXBottomSheet'
import { showToast } from '../../design/toasts/toast'
import { isPhone } from '../../platform/device'
import type { AppDispatch, StoreExtra } from '../../store/types'
import { FileDownloadModal } from './components/FileDownloadModal'
import { DownloadFile } from './filesOperations'

/** Puts a file that the page holds among the device's downloads. */
export function saveFile(path: string, fileName: string): void {
  Object.assign(document.createElement('a'), { href: path, download: fileName }).click()
}

type Thunk = (dispatch: AppDispatch, getState: () => AppState, extra: StoreExtra) => Promise<void>

/** Fetches a picture, a video or another file for the user to keep, and says how that ended. */
export const saveMedia =
  (url: string, notice = 'Downloading...'): Thunk =>
  async (dispatch, _, { services }) => {
    if (isPhone()) {
      // The phone's browser knows how to keep a file; a web view doesn't.
      services.browser.open(url)
      return
    }
    showToast(notice)
    const result = await dispatch(DownloadFile({ url }))
    if (DownloadFile.fulfilled.match(result)) {
      saveFile(result.payload.path, result.payload.fileName)
      showToast('Download completed')
    } else if (result.error.code !== 'canceled') {
      showToast('Something went wrong, please try again')
    }
  }

/** The same for a video, with a sheet that shows how much has come and can call it off. */
export const saveVideo =
  (url: string): Thunk =>
  async (dispatch, getState) => {
    const isRunning = getState().pendingActions[DownloadFile.pendingId({ url })]
    const saving = isRunning ? undefined : dispatch(saveMedia(url, 'Downloading video'))
    if (!isPhone()) {
      void showHXBottomSheet({ label: 'Download' }, (close) => (
        <FileDownloadModal url={url} onClose={close} />
      ))
    }
    await saving
  }
