import { showToast } from '../../design/toasts/toast'

const largest = 25 * 1024 * 1024

/** Leaves out what is too much or too large, and says so. */
export function takePasted(files: readonly File[], room: number): readonly File[] {
  if (files.length > room)
    showToast(`A maximum of ${room} could be uploaded. Additional files were discarded.`)
  return files.slice(0, room).filter(({ size }) => {
    if (size > largest) showToast('File too large, a maximum size of 25MB is allowed')
    return size <= largest
  })
}
