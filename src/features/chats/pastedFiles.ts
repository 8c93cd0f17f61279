import { showToast } from '../../design/toasts/toast'

const mostPasted = 10
const largest = 25 * 1024 * 1024

/** Leaves out what is too much or too large, and says so. */
export function takePasted(files: readonly File[]): readonly File[] {
  if (files.length > mostPasted)
    showToast(`A maximum of ${mostPasted} could be uploaded. Additional files were discarded.`)
  return files.slice(0, mostPasted).filter(({ size }) => {
    if (size > largest) showToast('File too large, a maximum size of 25MB is allowed')
    return size <= largest
  })
}
