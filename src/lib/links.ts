/** Only these are opened as links. */
export function isValidLink(text: string): boolean {
  try {
    return /^https?:$/.test(new URL(text).protocol)
  } catch {
    return false
  }
}

/** The name of an uploaded file, from its download address. */
export function getFileNameFromURL(url: string): string {
  const segment = afterLast('/', new URL(url).pathname).replaceAll('%20', ' ')
  return afterLast(segment.includes('path=') ? 'path=' : 'path%253D', segment)
}

/** In lower case; empty when the file has none. */
export function getFileExtensionFromURL(url: string): string {
  const path = new URL(url).pathname
  return path.includes('.') ? afterLast('.', path).toLowerCase() : ''
}

/** The whole name when it has no extension. */
export const fileExtensionFromFilename = (name: string): string => afterLast('.', name)

/** Whether every browser can show the picture, so that it needs no download. */
export const isImageFileType = (url: string): boolean => /\.(jpg|jpeg|png|webp|gif)(\?|$)/i.test(url)
/** Whether it is a picture at all. */
export const isImagePath = (path: string): boolean =>
  /\.(jpe?g|png|tiff|gif|heic|heif|webp)(\?|$)/i.test(path)

const afterLast = (separator: string, text: string) => text.split(separator).at(-1) ?? ''
