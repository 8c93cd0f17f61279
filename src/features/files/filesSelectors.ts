import type { AppState } from '../../app/state'
import type { FileData } from './file'

export const selectFile = ({ files }: AppState, fileId: string | undefined): FileData | undefined =>
  fileId === undefined ? undefined : files.files[fileId]
