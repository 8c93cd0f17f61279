import { useAppSelector } from '../../store/hooks'
import { usePhotos } from '../files/usePhotos'

export const mostPhotos = 3

/** The photos of an event that is being edited: `media` has their ids. They are uploaded as soon as they are picked. */
export function useEventPhotos(
  media: readonly string[],
  change: (next: (media: readonly string[]) => readonly string[]) => void,
) {
  const photos = usePhotos({ photos: media, most: mostPhotos, location: 'calendar', change })
  const files = useAppSelector((state) => state.files.files)
  return { ...photos, files: media.flatMap((id) => files[id] ?? []) }
}
