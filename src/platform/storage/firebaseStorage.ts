import { repeatable } from '../../lib/late'
import { unreachable } from '../../lib/unreachable'
import { firebaseApp } from '../firebase'
import type { IdentityService } from '../identity/identity'
import type { Settings } from '../settings'
import type { FileStorage } from './fileStorage'

const isLost = (error: unknown) => (error as { code?: string }).code === 'storage/retry-limit-exceeded'

/** Asks the library anew where it gave up, for it waits longer after each try: a file that is there needn't be sent again. */
const insist = <Answer>(ask: () => Promise<Answer>, tries = 12): Promise<Answer> =>
  ask().catch((error) => {
    if (tries > 1 && isLost(error)) return insist(ask, tries - 1)
    throw error
  })

/** Cloud Storage for Firebase, or the local back end in its place. The library is loaded with the first file. */
export function createFirebaseStorage(
  settings: Settings,
  { getToken }: Pick<IdentityService, 'getToken'>,
): FileStorage {
  const loadLibrary = repeatable(() => load(settings))
  let loading: ReturnType<typeof load> | undefined
  const open = () => {
    // A library that couldn't be loaded is asked for again.
    loading ??= loadLibrary().catch((error) => {
      loading = undefined
      throw error
    })
    return loading
  }

  return {
    async upload(path, file, { contentType = file.type, onProgress, signal } = {}) {
      // The library waits for ever when it can't get a token; this says so instead.
      const [{ library, storage }] = await Promise.all([open(), getToken()])
      signal?.throwIfAborted()
      const target = library.ref(storage, path)
      const task = library.uploadBytesResumable(target, file, contentType ? { contentType } : undefined)
      const cancel = () => task.cancel()
      signal?.addEventListener('abort', cancel)
      try {
        let last: number | undefined
        task.on('state_changed', ({ bytesTransferred, totalBytes }) => {
          // The library tells of it twenty times a second, however large the file is.
          const progress = totalBytes > 0 ? Math.floor((bytesTransferred / totalBytes) * 100) : 0
          if (progress !== last) onProgress?.(progress)
          last = progress
        })
        await task
        return await insist(() => library.getDownloadURL(target))
      } catch (error) {
        signal?.throwIfAborted()
        throw isLost(error) ? unreachable() : error
      } finally {
        signal?.removeEventListener('abort', cancel)
      }
    },

    async getDownloadUrl(path) {
      const { library, storage } = await open()
      return library.getDownloadURL(library.ref(storage, path))
    },

    async delete(path) {
      const { library, storage } = await open()
      await library.deleteObject(library.ref(storage, path))
    },
  }
}

async function load(settings: Settings) {
  const [library, app] = await Promise.all([import('firebase/storage'), firebaseApp(settings)])
  const storage = library.getStorage(app)
  // The library would try for ten minutes, long for somebody who waits in a form; the outbox tries again by itself.
  storage.maxUploadRetryTime = 30_000
  storage.maxOperationRetryTime = 10_000
  if (settings.local) {
    const { hostname, port } = new URL(settings.gateway)
    library.connectStorageEmulator(storage, hostname, Number(port || 80))
  }
  return { library, storage }
}
