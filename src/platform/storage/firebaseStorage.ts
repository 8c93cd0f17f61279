import { unreachable } from '../../lib/unreachable'
import type { Connectivity } from '../connectivity'
import { firebaseApp } from '../firebase'
import type { IdentityService } from '../identity/identity'
import type { Settings } from '../settings'
import type { FileStorage } from './fileStorage'

/**
 * The answer to a question that the library asks less and less often while it fails: with a network that is back it is
 * asked anew.
 */
function answerTo(ask: () => Promise<string>, { listen }: Pick<Connectivity, 'listen'>): Promise<string> {
  let latest: Promise<string> | undefined
  let stop = () => {}
  const answer = new Promise<string>((resolve, reject) => {
    stop = listen((isConnected) => {
      if (!isConnected && latest) return
      const asked = ask()
      latest = asked
      asked.then(resolve, (error) => asked === latest && reject(error))
    })
  })
  return answer.finally(() => stop())
}

/** Cloud Storage for Firebase, or the local back end in its place. The library is loaded with the first file. */
export function createFirebaseStorage(
  settings: Settings,
  { getToken }: Pick<IdentityService, 'getToken'>,
  connectivity: Pick<Connectivity, 'listen'>,
): FileStorage {
  let loading: ReturnType<typeof load> | undefined
  const open = () => {
    // A library that couldn't be loaded is asked for again.
    loading ??= load(settings).catch((error) => {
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
        let progress = 0
        task.on('state_changed', ({ bytesTransferred, totalBytes }) => {
          if (totalBytes > 0) progress = (bytesTransferred / totalBytes) * 100
          onProgress?.(progress)
        })
        await task
        return await answerTo(() => library.getDownloadURL(target), connectivity)
      } catch (error) {
        signal?.throwIfAborted()
        const { code } = error as { code?: string }
        throw code === 'storage/retry-limit-exceeded' ? unreachable() : error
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
  if (settings.local) {
    const { hostname, port } = new URL(settings.gateway)
    library.connectStorageEmulator(storage, hostname, Number(port || 80))
  }
  return { library, storage }
}
