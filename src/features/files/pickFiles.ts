import { CameraIcon, PhotosIcon } from '../../design/icons'
import { HXOptionsModal } from '../../design/sheets/HXOptionsModal'
import { isPhone } from '../../platform/device'

interface PickOptions {
  /** Kinds of files: `image/*`, `video/*`. */
  readonly accept: string
  /** Opens that camera at once in place of the files. */
  readonly capture?: 'user' | 'environment'
  readonly multiple?: boolean
}

/** Lets the user pick files; none when they don't. Has to follow a press of theirs. */
export const pickFiles = ({ accept, capture, multiple = false }: PickOptions): Promise<readonly File[]> =>
  new Promise((resolve) => {
    const input = document.createElement('input')
    Object.assign(input, { type: 'file', accept, multiple, hidden: true })
    if (capture) input.setAttribute('capture', capture)
    const end = () => {
      input.remove()
      resolve([...(input.files ?? [])])
    }
    input.addEventListener('change', end)
    input.addEventListener('cancel', end)
    document.body.append(input)
    input.click()
  })

const newPhoto = { title: 'Take a photo', icon: CameraIcon, capture: 'user' } as const
const oldPhoto = { title: 'Choose a photo', icon: PhotosIcon }

/** Lets the user pick a picture or take one of themselves. */
export async function pickPicture(title: string): Promise<File | undefined> {
  // Browsers offer the camera by themselves.
  const way = isPhone() ? await HXOptionsModal.show(title, [newPhoto, oldPhoto]) : oldPhoto
  if (!way) return undefined
  const [picture] = await pickFiles({ accept: 'image/*', ...(way === newPhoto && { capture: 'user' }) })
  return picture
}
