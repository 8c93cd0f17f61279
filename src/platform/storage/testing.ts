import type { FileStorage } from './fileStorage'

/** Storage of a test: it remembers what was uploaded, and fails or waits when told to. */
export interface TestStorage extends FileStorage {
  readonly files: Map<string, Blob>
  /** What the next uploads fail with. */
  failure: Error | undefined
  /** What uploads wait for when half of a file has arrived. */
  gate: Promise<void> | undefined
}

export function createTestStorage(): TestStorage {
  const files = new Map<string, Blob>()
  const addressOf = (path: string) => `https://files.test/${encodeURIComponent(path)}`
  const storage: TestStorage = {
    files,
    failure: undefined,
    gate: undefined,
    async upload(path, file, { onProgress, signal } = {}) {
      onProgress?.(0)
      if (storage.gate) {
        onProgress?.(50)
        await Promise.race([
          storage.gate,
          new Promise<void>((resolve) => signal?.addEventListener('abort', () => resolve())),
        ])
      }
      signal?.throwIfAborted()
      if (storage.failure) throw storage.failure
      onProgress?.(100)
      files.set(path, file)
      return addressOf(path)
    },
    async getDownloadUrl(path) {
      if (!files.has(path)) throw new Error('There is no such file')
      return addressOf(path)
    },
    async delete(path) {
      files.delete(path)
    },
  }
  return storage
}
