import { createReadStream, createWriteStream, mkdirSync, readdirSync, rmSync } from 'node:fs'
import { rm } from 'node:fs/promises'
import { join } from 'node:path'
import { Readable } from 'node:stream'
import { pipeline } from 'node:stream/promises'

/** Where the content of files lies, each under an id of ours, so that no name from outside becomes a path. */
export interface Bytes {
  /** Writes from `offset` on, and tells how many bytes came. What a broken connection left is written over. */
  write(id: string, offset: number, source: AsyncIterable<Buffer>): Promise<number>
  read(id: string, start: number, end: number): Readable
  delete(id: string): Promise<void>
}

export function bytesInFolder(folder: string): Bytes {
  mkdirSync(folder, { recursive: true })
  // Older versions kept what had arrived of a file apart.
  for (const name of readdirSync(folder)) if (/^[0-9a-f]{48}\.part$/.test(name)) rmSync(join(folder, name))
  const pathOf = (id: string) => join(folder, id)
  return {
    async write(id, offset, source) {
      const flags = offset === 0 ? 'w' : 'r+'
      const file = createWriteStream(pathOf(id), { flags, start: offset, flush: true })
      await pipeline(source, file)
      return file.bytesWritten
    },
    read: (id, start, end) => createReadStream(pathOf(id), { start, end }),
    delete: (id) => rm(pathOf(id), { force: true }),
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
