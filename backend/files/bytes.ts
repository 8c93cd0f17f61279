import { createReadStream, createWriteStream, mkdirSync, readdirSync, rmSync } from 'node:fs'
import { rm } from 'node:fs/promises'
import { join } from 'node:path'
import { Readable } from 'node:stream'
import { pipeline } from 'node:stream/promises'

/** Where the content of files lies, each under an id of ours, so that no name from outside becomes a path. */
export interface Bytes {
  /** Writes from `offset` on, and tells how many bytes came. What a broken connection left is written over. */
  write(id: string, offset: number, source: Readable): Promise<number>
  read(id: string, start: number, end: number): Readable
  delete(id: string): Promise<void>
}

/** The ids are 24 random bytes; whatever else lies in the folder is somebody's own. */
const ours = /^[0-9a-f]{48}$/

/** Files in a folder. Those that no record names any more, such as broken uploads, are removed at the start. */
export function bytesInFolder(folder: string, known: ReadonlySet<string>): Bytes {
  mkdirSync(folder, { recursive: true })
  for (const id of readdirSync(folder)) if (ours.test(id) && !known.has(id)) rmSync(join(folder, id))
  return {
    async write(id, offset, source) {
      const file = createWriteStream(join(folder, id), {
        flags: offset === 0 ? 'w' : 'r+',
        start: offset,
        flush: true,
      })
      await pipeline(source, file)
      return file.bytesWritten
    },
    read: (id, start, end) => createReadStream(join(folder, id), { start, end }),
    delete: (id) => rm(join(folder, id), { force: true }),
  }
}

export function bytesInMemory(): Bytes {
  const files = new Map<string, Buffer>()
  return {
    async write(id, offset, source) {
      const chunks: Buffer[] = []
      for await (const chunk of source) chunks.push(chunk)
      const added = Buffer.concat(chunks)
      files.set(id, Buffer.concat([files.get(id)?.subarray(0, offset) ?? Buffer.alloc(0), added]))
      return added.length
    },
    read: (id, start, end) => Readable.from([files.get(id)?.subarray(start, end + 1) ?? Buffer.alloc(0)]),
    async delete(id) {
      files.delete(id)
    },
  }
}
