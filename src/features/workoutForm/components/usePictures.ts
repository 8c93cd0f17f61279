import { usePhotos } from '../../files/usePhotos'
import type { Change } from './FieldProps'

export const mostPictures = 10

/** Picks pictures for a form and takes them out again. */
export const usePictures = (images: readonly string[], change: Change) =>
  usePhotos({
    photos: images,
    most: mostPictures,
    location: 'workout',
    change: (next) =>
      change((before) => ({ ...before, info: { ...before.info, images: next(before.info.images) } })),
  })
