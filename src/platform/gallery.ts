import { now } from '../lib/now'

/** The place where people look for the pictures, videos and documents that they have kept. */
export interface Gallery {
  /** `address` is where the page finds the file. Fails when it can't be kept. */
  save(address: string, fileName: string): Promise<void>
}

export const browserGallery: Gallery = {
  async save(address, fileName) {
    Object.assign(document.createElement('a'), { href: address, download: fileName }).click()
  },
}

/** The bytes of a file that go to the phone at once. It takes texts alone, in which three bytes are four letters. */
const pieceSize = 3 * 2 ** 19

const encoded = (piece: Blob): Promise<string> =>
  new Promise((resolve, reject) => {
    const reader = new FileReader()
    reader.onload = () => resolve(String(reader.result).replace(/^.*,/, ''))
    reader.onerror = () => reject(reader.error)
    reader.readAsDataURL(piece)
  })

/** Pictures and videos go to the phone's gallery, all else to its documents. */
export const phoneGallery: Gallery = {
  async save(address, fileName) {
    const { Directory, Filesystem } = await import('@capacitor/filesystem')
    const content = await (await fetch(address)).blob()
    const isMedia = /^(image|video)\//.test(content.type)
    // Two documents of one name are both kept.
    const name = isMedia ? fileName : `${now()}_${fileName}`
    const file = { path: name, directory: isMedia ? Directory.Cache : Directory.Documents }
    await Filesystem.writeFile({ ...file, data: await encoded(content.slice(0, pieceSize)) })
    for (let at = pieceSize; at < content.size; at += pieceSize)
      await Filesystem.appendFile({ ...file, data: await encoded(content.slice(at, at + pieceSize)) })
    if (!isMedia) return
    try {
      await addToAlbum((await Filesystem.getUri(file)).uri)
    } finally {
      await Filesystem.deleteFile(file)
    }
  },
}

async function addToAlbum(path: string) {
  const { Media } = await import('@capacitor-community/media')
  const { path: ownFolder } = await Media.getAlbumsPath()
  // Files among the phone's pictures outlive the app. Before Android 11 only the app's own folder is open to it.
  const pictures = ownFolder.replace(/Android\/media\/.*$/, 'Pictures')
  await Media.savePhoto({ path, albumIdentifier: pictures }).catch(() =>
    Media.savePhoto({ path, albumIdentifier: ownFolder }),
  )
}
