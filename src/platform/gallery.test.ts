/*
 * Runs phoneGallery against files and an album kept in memory, and checks where a file ends up and
 * what is left behind. Writes gather decoded bytes in `files`, the stubbed fetch supplies the
 * content, and `album` decides in each test whether a folder accepts it.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { phoneGallery } from './gallery'

const files = new Map<string, Buffer>()
const album = vi.fn<(picture: { path: string; albumIdentifier: string }) => Promise<void>>()

vi.mock('@capacitor/filesystem', () => {
  const write = async ({ directory, path, data }: Record<string, string>) => {
    const name = `${directory}/${path}`
    files.set(name, Buffer.concat([files.get(name) ?? Buffer.alloc(0), Buffer.from(data ?? '', 'base64')]))
  }
  return {
    Directory: { Cache: 'cache', Documents: 'documents' },
    Filesystem: {
      writeFile: write,
      appendFile: write,
      getUri: async ({ directory, path }: Record<string, string>) => ({ uri: `${directory}/${path}` }),
      deleteFile: async ({ directory, path }: Record<string, string>) =>
        void files.delete(`${directory}/${path}`),
    },
  }
})
// The factory reads `album` as soon as it runs, which works because the gallery imports this
// plugin only while saving, when `album` already exists.
vi.mock('@capacitor-community/media', () => ({
  Media: {
    getAlbumsPath: async () => ({ path: '/storage/Android/media/app.halvex' }),
    savePhoto: album,
  },
}))

const answerWith = (content: Blob) => vi.stubGlobal('fetch', async () => new Response(content))

beforeEach(() => {
  files.clear()
  album.mockReset()
  // Only what the phone's gallery asks of a browser.
  vi.stubGlobal(
    'FileReader',
    class {
      result = ''
      onload = () => {}
      async readAsDataURL(piece: Blob) {
        this.result = `data:;base64,${Buffer.from(await piece.arrayBuffer()).toString('base64')}`
        this.onload()
      }
    },
  )
})
afterEach(() => vi.unstubAllGlobals())

test('a long video arrives whole in the gallery, also where only the app’s own folder is open', async () => {
  // At 1,572,864 bytes a piece this takes three, the last of 854,273. The pattern of 251 values
  // doesn't fit evenly into a piece, so swapped pieces would show.
  const video = Buffer.from(Array.from({ length: 4_000_001 }, (_, at) => at % 251))
  answerWith(new Blob([video], { type: 'video/mp4' }))
  const kept: string[] = []
  album.mockImplementation(async ({ path, albumIdentifier }) => {
    if (albumIdentifier === '/storage/Pictures') throw new Error('This folder is closed')
    // Compared during the call, since the cached copy is deleted once saving ends.
    expect(files.get(path)?.equals(video)).toBe(true)
    kept.push(albumIdentifier)
  })
  await phoneGallery.save('blob:1', 'race.mp4')
  expect(kept).toEqual(['/storage/Android/media/app.halvex'])
  expect(files.size).toBe(0)

  // Now both folders refuse: the second refusal reaches the caller, and the copy is deleted all
  // the same.
  album.mockRejectedValue(new Error('The phone is full'))
  await expect(phoneGallery.save('blob:1', 'race.mp4')).rejects.toThrow('The phone is full')
  expect(files.size).toBe(0)
})

test('a document goes to the documents', async () => {
  answerWith(new Blob(['a plan'], { type: 'application/pdf' }))
  await phoneGallery.save('blob:1', 'plan.pdf')
  // The name begins with the time of saving, so its digits are masked.
  expect([...files].map(([name, content]) => [name.replace(/\d+/, '…'), String(content)])).toEqual([
    ['documents/…_plan.pdf', 'a plan'],
  ])
  expect(album).not.toHaveBeenCalled()
})
