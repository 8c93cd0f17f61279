import { showHXBottomSheet } from '../../design/sheets/HXBottomSheet'
import { showToast } from '../../design/toasts/toast'
import { toFailure } from '../../store/failures'
import type { AppState } from '../../store/state'
import type { AppDispatch, StoreExtra } from '../../store/types'
import { FileDownloadModal } from './components/FileDownloadModal'
import { DownloadFile } from './filesOperations'

type Thunk = (dispatch: AppDispatch, getState: () => AppState, extra: StoreExtra) => Promise<void>

/** Fetches a file, and puts it where the device keeps such files. */
const fetchAndSave =
  (url: string): Thunk =>
  async (dispatch, _, { services: { gallery } }) => {
    const { path, fileName } = await dispatch(DownloadFile({ url })).unwrap()
    await gallery.save(path, fileName)
  }

const outcomes = { done: 'Download completed', failed: 'Something went wrong, please try again' }

/** Says how it ended, unless the user has called it off. */
async function report(saving: Promise<unknown>, { done, failed } = outcomes) {
  try {
    await saving
    showToast(done)
  } catch (error) {
    if (toFailure(error).code !== 'canceled') showToast(failed)
  }
}

/** Lets the user keep pictures or other small files. */
export const saveMedia =
  (urls: readonly string[], texts = outcomes): Thunk =>
  async (dispatch) => {
    showToast('Downloading...')
    await report(Promise.all(urls.map((url) => dispatch(fetchAndSave(url)))), texts)
  }

/** Lets the user keep a video, with a sheet that shows how much of it has come and can call it off. */
export const saveVideo =
  (url: string): Thunk =>
  async (dispatch, getState) => {
    const isRunning = getState().pendingActions[DownloadFile.pendingId({ url })]
    const saving = isRunning ? undefined : dispatch(fetchAndSave(url))
    void showHXBottomSheet({ label: 'Download' }, (close) => <FileDownloadModal url={url} onClose={close} />)
    if (saving) await report(saving)
  }

/** Lets the user keep a video that is on this device only within the app. */
export const saveNewVideo =
  (address: string, { name }: File): Thunk =>
  (_dispatch, _getState, { services: { gallery } }) =>
    report(gallery.save(address, name))
