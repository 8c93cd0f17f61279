import { randomBytes } from 'node:crypto'
import { now } from '../../src/lib/now'
import { hour } from '../../src/lib/spans'
import type { Data } from '../data/data'
import { atMost, HttpError } from '../http'
import type { Bytes } from './bytes'
import type { StoredFile } from './content'
import type { looseBytes } from './looseBytes'

interface Upload extends Pick<StoredFile, 'id' | 'path' | 'contentType'> {
  received: number
  finished: boolean
  readonly expiry: NodeJS.Timeout
}

export const largestFile = 1024 ** 3
/** How long a phone may be without a connection and still go on with an upload. */
const patience = hour

/** Files on their way here, each in one piece or in several. */
export function createUploads(data: Data, bytes: Bytes, loose: ReturnType<typeof looseBytes>) {
  const uploads = new Map<string, Upload>()

  async function drop({ id, finished, expiry }: Upload) {
    clearTimeout(expiry)
    uploads.delete(id)
    if (!finished) await loose.remove(id)
  }

  /** Leaves nothing behind of an upload that fails, on a full disk say. One that was only interrupted goes on later. */
  const attempt = <Result>(upload: Upload, run: () => Promise<Result>) =>
    run().catch(async (error: NodeJS.ErrnoException) => {
      if (error.code !== 'ECONNRESET') await drop(upload)
      throw error
    })

  return {
    get: (id: string) => uploads.get(id),

    async begin(path: string, contentType: unknown): Promise<Upload> {
      if (String(contentType).length > 200) throw new HttpError(400, 'This is no type of a file')
      const upload: Upload = {
        id: randomBytes(24).toString('hex'),
        path,
        contentType: String(contentType || ''),
        received: 0,
        finished: false,
        expiry: setTimeout(() => drop(upload).catch(console.error), patience).unref(),
      }
      uploads.set(upload.id, upload)
      loose.add(upload.id)
      await data.saved()
      return upload
    },

    receive: (upload: Upload, source: AsyncIterable<Buffer>) =>
      attempt(upload, async () => {
        upload.expiry.refresh()
        const more = atMost(largestFile - upload.received, source)
        upload.received += await bytes.write(upload.id, upload.received, more)
      }),

    finish: (upload: Upload) =>
      attempt(upload, async () => {
        const { id, path, contentType, received } = upload
        const token = randomBytes(24).toString('base64url')
        const file: StoredFile = { id, path, contentType, size: received, token, createdAt: now() }
        data.values<StoredFile>('files').put(path, file)
        upload.finished = true
        await data.saved()
        return file
      }),
  }
}
