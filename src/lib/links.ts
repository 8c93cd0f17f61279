/** Only these are opened as links. */
export function isValidLink(text: string): boolean {
  try {
    return /^https?:$/.test(new URL(text).protocol)
  } catch {
    return false
  }
}

export interface TextPart {
  readonly text: string
  /** The address to which the text leads when it is a link. */
  readonly href?: string
}

// An address with its scheme, or characters with a dot and a short ending: bare domains and e-mail addresses. What comes
// behind the domain goes on to the next blank.
const linkPattern =
  /(?:https?:\/\/[-\w\p{L}@:%.+~#=,]{1,256}\.\p{L}+|[-\w\p{L}@:%.+~#=,]{1,256}\.[a-z]{2,6})\b(?::\d+)?(?:[/?#][^\s<>"]*)?/giu

/** Without the punctuation of the sentence around it, and without a bracket that was opened before it. */
function trimmed(match: string): string {
  const isPunctuation = (sign: string) => /[.,:'’”?!*;$]/.test(sign)
  let surplus = match.split(')').length - match.split('(').length
  let end = match.length
  while (isPunctuation(match.charAt(end - 1)) || (match.charAt(end - 1) === ')' && surplus-- > 0)) end--
  return match.slice(0, end)
}

/** The links in a text and what stands between them. */
export function splitLinks(text: string): TextPart[] {
  const parts: TextPart[] = []
  let position = 0
  for (const { 0: match, index } of text.matchAll(linkPattern)) {
    const link = trimmed(match)
    parts.push({ text: text.slice(position, index) }, { text: link, href: linkTarget(link) })
    position = index + link.length
  }
  return [...parts, { text: text.slice(position) }].filter((part) => part.text !== '')
}

function linkTarget(link: string): string {
  // Web addresses come first, because they may hold an "@" too.
  if (/^https?:\/\//i.test(link)) return link
  return link.includes('@') ? `mailto:${link}` : `https://${link}`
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

/** Whether every browser can show the picture, so that it needs no download. */
export const isImageFileType = (url: string): boolean => /\.(jpg|jpeg|png|webp|gif)(\?|$)/i.test(url)
/** Whether it is a picture at all. */
export const isImagePath = (path: string): boolean =>
  /\.(jpe?g|png|tiff|gif|heic|heif|webp)(\?|$)/i.test(path)

const afterLast = (separator: string, text: string) => text.split(separator).at(-1) ?? ''
