import { showToast } from '../../design/toasts/toast'
import { choose } from './choose'

const noticeTime = 3500
const largestDocument = 25 * 1024 * 1024
const documents = ['pdf', 'doc', 'docx', 'txt', 'xlsx', 'ppt', 'pptx', 'csv', 'json', 'xml']
const pictures = ['jpg', 'jpeg', 'png', 'webp', 'gif']

const tooMany = (limit: number, kind: 'image' | 'file') =>
  `A maximum of ${limit} ${limit === 1 ? kind : `${kind}s`} could be uploaded. Additional ${kind}s were discarded.`

/** Lets the user pick photos; `limit` is the room that is left for them, 0 any number. */
export async function pickImages(limit: number): Promise<readonly File[]> {
  const images = await choose({ accept: 'image/*', multiple: limit !== 1 })
  if (limit < 1 || images.length <= limit) return images
  showToast(tooMany(limit, 'image'), noticeTime)
  return images.slice(0, limit)
}

export async function pickVideo(): Promise<File | undefined> {
  const [video] = await choose({ accept: 'video/*' })
  return video
}

/** Lets the user pick documents and pictures; `limit` is the room that is left for them, 0 any number of any size. */
export async function pickFiles(limit: number): Promise<readonly File[]> {
  const files = await choose({
    accept: [...documents, ...pictures].map((ending) => `.${ending}`).join(),
    multiple: limit !== 1,
  })
  if (limit < 1) return files
  return keepFitting(files, limit, {
    tooMany: tooMany(limit, 'file'),
    tooLarge: (name) => `File ${name} is too large, a maximum size of 25MB is allowed`,
  })
}

interface Notices {
  readonly tooMany: string
  readonly tooLarge: (name: string) => string
}

/** Leaves out what is too large or more than there is room for, and says so. */
export function keepFitting(files: readonly File[], room: number, notices: Notices): readonly File[] {
  if (files.length > room) showToast(notices.tooMany, noticeTime)
  const fitting = files.filter(({ name, size }) => {
    if (size > largestDocument) showToast(notices.tooLarge(name))
    return size <= largestDocument
  })
  return fitting.slice(0, room)
}
