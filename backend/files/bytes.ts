import { createReadStream, createWriteStream, mkdirSync, readdirSync, rmSync } from 'node:fs'
import { rename, rm } from 'node:fs/promises'
import { join } from 'node:path'
import { Readable } from 'node:stream'
import { pipeline } from 'node:stream/promises'

/** Where the content of files lies, each under an id of ours, so that no name from outside becomes a path. */
export interface Bytes {
  /** Writes from `offset` on, and tells how many bytes came. What a broken connection left is written over. */
  write(id: string, offset: number, source: AsyncIterable<Buffer>): Promise<number>
  /** Makes a file of what was written: from now on it stays until it is deleted. */
  finish(id: string): Promise<void>
  read(id: string, start: number, end: number): Readable
  /** Deletes a file, finished or not. */
  delete(id: string): Promise<void>
}

/** Ids are 24 random bytes; whatever else lies in the folder is somebody's own. */
const unfinished = /^[0-9a-f]{48}\.part$/

/** Files in a folder. Uploads that a stop has cut off are removed at the start, and nothing else. */
export function bytesInFolder(folder: string): Bytes {
  mkdirSync(folder, { recursive: true })
  for (const name of readdirSync(folder)) if (unfinished.test(name)) rmSync(join(folder, name))
  const pathOf = (id: string) => join(folder, id)
  const partOf = (id: string) => join(folder, `${id}.part`)
  return {
    async write(id, offset, source) {
      const file = createWriteStream(partOf(id), {
        flags: offset === 0 ? 'w' : 'r+',
        start: offset,
        flush: true,
      })
      await pipeline(source, file)
      return file.bytesWritten
    },
    finish: (id) => rename(partOf(id), pathOf(id)),
    read: (id, start, end) => createReadStream(pathOf(id), { start, end }),
    async delete(id) {
      for (const path of [pathOf(id), partOf(id)]) await rm(path, { force: true })
    },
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
    async finish() {},
    read: (id, start, end) => Readable.from([files.get(id)?.subarray(start, end + 1) ?? Buffer.alloc(0)]),
    async delete(id) {
      files.delete(id)
    },
  }
}
