import {
  getFileExtensionFromURL,
  getFileNameFromURL,
  isImageFileType,
  isImagePath,
  isValidLink,
} from '../../lib/links'
import type { FileData } from '../files/file'

// An attachment is known by its address alone. That of a file on this device has the file's name behind a "#",
// which changes nothing else about it.

/** Where the page finds a file that may not be uploaded yet. */
export const addressOf = ({ path, url, fileName = '' }: FileData): string | undefined =>
  path ? `${path}#${encodeURIComponent(fileName)}` : url

export function attachmentName(address: string): string {
  const [, local] = address.split('#')
  try {
    return decodeURIComponent(isValidLink(address) || !local ? getFileNameFromURL(address) : local)
  } catch {
    return 'file'
  }
}

/** Whether it is shown as a picture. */
export const isPicture = (address: string): boolean => isImageFileType(attachmentName(address))

/** Whether it can at least be shown small: some devices know further kinds of pictures. */
export const hasThumbnail = (address: string): boolean => isImagePath(attachmentName(address))

export const extensionOf = (address: string): string =>
  isValidLink(address)
    ? getFileExtensionFromURL(address)
    : (attachmentName(address).split('.').at(-1) ?? '').toLowerCase()
