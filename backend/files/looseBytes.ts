import type { Data } from '../data/data'
import type { Bytes } from './bytes'
import type { StoredFile } from './content'

/** The bytes that belong to no file, not yet or no more. What a stop has left of them goes at the start. */
export function looseBytes(data: Data, bytes: Bytes) {
  const ids = data.values<string>('looseBytes')
  for (const id of ids.all()) remove(id).catch(console.error)

  data.values<StoredFile>('files').watch((before, after) => {
    if (before?.id === after?.id) return
    if (after) ids.delete(after.id)
    if (!before) return
    ids.put(before.id, before.id)
    removeOnceSaved(before.id).catch(console.error)
  })

  async function remove(id: string) {
    await bytes.delete(id)
    ids.delete(id)
  }

  /** The deletion of a file may fail after all, or not reach the disk. */
  async function removeOnceSaved(id: string) {
    await Promise.resolve()
    await data.saved()
    if (ids.get(id)) await remove(id)
  }

  return { add: (id: string) => ids.put(id, id), remove }
}
