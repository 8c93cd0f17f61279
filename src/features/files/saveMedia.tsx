import { showHXBottomSheet } from '../../design/sheets/HXBottomSheet'
import { showToast } from '../../design/toasts/toast'
import { isPhone } from '../../platform/device'
import type { AppState } from '../../store/state'
import type { AppDispatch, StoreExtra } from '../../store/types'
import { FileDownloadModal } from './components/FileDownloadModal'
import { DownloadFile } from './filesOperations'

/** Puts a file that the page holds among the device's downloads. */
export function saveFile(path: string, fileName: string): void {
  Object.assign(document.createElement('a'), { href: path, download: fileName }).click()
}

type Thunk = (dispatch: AppDispatch, getState: () => AppState, extra: StoreExtra) => Promise<void>

/** Fetches a file for the user to keep, and says how that ended. */
const fetchAndSave =
  (url: string): Thunk =>
  async (dispatch) => {
    const result = await dispatch(DownloadFile({ url }))
    if (DownloadFile.fulfilled.match(result)) {
      saveFile(result.payload.path, result.payload.fileName)
      showToast('Download completed')
    } else if (result.error.code !== 'canceled') {
      showToast('Something went wrong, please try again')
    }
  }

/** Lets the user keep a picture or another small file. */
export const saveMedia =
  (url: string): Thunk =>
  async (dispatch, _, { services }) => {
    // The phone's browser knows how to keep a file; a web view doesn't.
    if (isPhone()) return void services.browser.open(url)
    showToast('Downloading...')
    await dispatch(fetchAndSave(url))
  }

/** Lets the user keep a video, with a sheet that shows how much of it has come and can call it off. */
export const saveVideo =
  (url: string): Thunk =>
  async (dispatch, getState, { services }) => {
    if (isPhone()) return void services.browser.open(url)
    const isRunning = getState().pendingActions[DownloadFile.pendingId({ url })]
    const saving = isRunning ? undefined : dispatch(fetchAndSave(url))
    void showHXBottomSheet({ label: 'Download' }, (close) => <FileDownloadModal url={url} onClose={close} />)
    await saving
  }
