import { useAppSelector } from '../../../store/hooks'
import { AddMediaGallery } from '../../files/components/AddMediaGallery'
import type { Change } from './FieldProps'
import { mostPictures, usePictures } from './usePictures'

interface WorkoutPicturesProps {
  /** The ids of their files. */
  images: readonly string[]
  change: Change
  isCompact?: boolean
}

/** The pictures of the workout; they are uploaded while the rest is filled in. */
export function WorkoutPictures({ images, change, isCompact = false }: WorkoutPicturesProps) {
  const files = useAppSelector((state) => state.files.files)
  const { add, remove } = usePictures(images, change)
  return (
    <AddMediaGallery
      files={images.flatMap((id) => files[id] ?? [])}
      maxFiles={mostPictures}
      onAdd={() => void add()}
      onRemove={remove}
      isCompact={isCompact}
    />
  )
}
