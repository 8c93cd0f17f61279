import { CameraIcon, PhotosIcon } from '../../design/icons'
import { HXOptionsModal } from '../../design/sheets/HXOptionsModal'
import { showToast } from '../../design/toasts/toast'
import { isPhone } from '../../platform/device'
import { choose } from './choose'

const newPhoto = { title: 'Take a photo', icon: CameraIcon, capture: 'user' } as const
const oldPhoto = { title: 'Choose a photo', icon: PhotosIcon }

/** Lets the user pick a picture or take one of themselves. */
export async function pickPicture(title: string): Promise<File | undefined> {
  // Browsers offer the camera by themselves.
  const way = isPhone() ? await HXOptionsModal.show(title, [newPhoto, oldPhoto]) : oldPhoto
  if (!way) return undefined
  const [picture] = await choose({ accept: 'image/*', ...(way === newPhoto && { capture: 'user' }) })
  return picture
}

const noticeTime = 3500
const largestDocument = 25 * 1024 * 1024
const documents = ['pdf', 'doc', 'docx', 'txt', 'xlsx', 'ppt', 'pptx', 'csv', 'json', 'xml']
const pictures = ['jpg', 'jpeg', 'png', 'webp', 'gif']

/** Says that more was picked than there is room for. */
function tellOfRest(files: readonly File[], limit: number, kind: 'image' | 'file') {
  if (files.length <= limit) return
  const kinds = limit === 1 ? kind : `${kind}s`
  showToast(
    `A maximum of ${limit} ${kinds} could be uploaded. Additional ${kind}s were discarded.`,
    noticeTime,
  )
}

/** Lets the user pick photos; `limit` is the room that is left for them, 0 any number. */
export async function pickImages(limit: number): Promise<readonly File[]> {
  const images = await choose({ accept: 'image/*', multiple: limit !== 1 })
  if (limit < 1) return images
  tellOfRest(images, limit, 'image')
  return images.slice(0, limit)
}

export async function pickVideo(): Promise<File | undefined> {
  const [video] = await choose({ accept: 'video/*' })
  return video
}

/** Lets the user pick documents and pictures; `limit` is the room that is left for them, 0 any number of any size. */
export const pickFiles = async (limit: number): Promise<readonly File[]> =>
  keepDocuments(
    await choose({
      accept: [...documents, ...pictures].map((ending) => `.${ending}`).join(),
      multiple: limit !== 1,
    }),
    limit,
  )

/** Leaves out what is too large or too much, and says so. Also for files that were pasted or dropped. */
export function keepDocuments(files: readonly File[], limit: number): readonly File[] {
  if (limit < 1) return files
  tellOfRest(files, limit, 'file')
  return files
    .filter(({ name, size }) => {
      const fits = size <= largestDocument
      if (!fits) showToast(`File ${name} is too large, a maximum size of 25MB is allowed`)
      return fits
    })
    .slice(0, limit)
}
