import { usePhotos } from '../../files/usePhotos'
import type { Change } from './FieldProps'

export const mostPhotos = 10

/** The photos of a workout that is being written. */
export const useWorkoutPhotos = (images: readonly string[], change: Change) =>
  usePhotos({
    photos: images,
    most: mostPhotos,
    location: 'workout',
    change: (next) =>
      change((before) => ({ ...before, info: { ...before.info, images: next(before.info.images) } })),
  })
