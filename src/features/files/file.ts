import { now } from '../../lib/now'

type FileStatus = 'none' | 'uploading' | 'uploaded' | 'downloading' | 'downloaded' | 'failed'

/** One file on its way to the storage or from it, or there already. */
export interface FileData {
  readonly id: string
  /** Where the page finds the local copy. */
  readonly path?: string
  /** Where everybody finds it, once it is uploaded. */
  readonly url?: string
  readonly fileName?: string
  readonly location?: MediaLocation
  /** In percent. */
  readonly progress: number
  readonly status: FileStatus
}

/** The kinds of records that uploaded files belong to, each with its part of the path. */
const locations = {
  announcement: 'announcement',
  calendar: 'calendar',
  chat: 'chat',
  comment: 'comment',
  groupProfilePicture: 'group_profile_picture',
  userProfilePicture: 'user_profile_picture',
  workout: 'workout',
} as const

export type MediaLocation = keyof typeof locations

type MediaType = 'picture' | 'video' | 'other'

function mediaTypeOf(contentType: string): MediaType {
  const [kind] = contentType.split('/')
  return kind === 'image' ? 'picture' : kind === 'video' ? 'video' : 'other'
}

/** Without the underscore before its ending. */
const longestName = 30

/** Shortens a long name before its ending, and takes out what would end its part of a path. */
export function storedName(fileName: string): string {
  const name = cleanName(fileName)
  if (name.length <= longestName) return name
  const dot = name.lastIndexOf('.')
  const ending = dot < 0 ? '' : name.slice(dot)
  if (!ending || ending.length > longestName) return name.slice(0, longestName)
  return `${name.slice(0, longestName - ending.length)}_${ending}`
}

// biome-ignore lint/suspicious/noControlCharactersInRegex: they are what no name may hold
const cleanName = (name: string) => name.replace(/[\u0000-\u001f\u007f/\\:*?"<>|]/g, '_').replace(/^\.+/, '_')

let lastTime = 0

/** Browsers name many photos alike, so no two files get the same time. */
function nextTime(): number {
  lastTime = Math.max(now(), lastTime + 1)
  return lastTime
}

interface StoredFile {
  readonly environment: string
  readonly uid: string
  readonly location: MediaLocation
  readonly fileName: string
  readonly contentType: string
}

/** A path of its own for every upload. The name is read back from its address, after the encoded "path=". */
export function objectPath({ environment, uid, location, fileName, contentType }: StoredFile): string {
  const name = `${nextTime().toString(36)}.path%3D${storedName(fileName)}`
  return [environment, mediaTypeOf(contentType), locations[location], uid, name].join('/')
}

/** The name that a file had when it was uploaded; of other addresses the last part. */
export function fileNameFrom(url: string): string {
  const { pathname, hash } = new URL(url, 'http://localhost')
  // A picture that stands in its own address has its name behind it.
  const segment = (hash.slice(1) || pathname).split('/').at(-1) ?? ''
  const mark = segment.includes('path=') ? 'path=' : 'path%253D'
  const name = segment.slice(segment.includes(mark) ? segment.lastIndexOf(mark) + mark.length : 0)
  return cleanName(decoded(name)) || 'file'
}

/** Names are encoded once by themselves and, in addresses of the storage, once more. */
function decoded(name: string): string {
  try {
    return decodeURIComponent(name)
  } catch {
    return name
  }
}
