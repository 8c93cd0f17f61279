import { useAppSelector } from '../../../store/hooks'
import { AddMediaGallery } from '../../files/components/AddMediaGallery'
import type { Change } from './FieldProps'
import { mostPhotos, useWorkoutPhotos } from './useWorkoutPhotos'

interface WorkoutPhotosProps {
  /** The ids of their files. */
  images: readonly string[]
  change: Change
  isCompact?: boolean
}

/** The photos of the workout; they are uploaded while the rest is filled in. */
export function WorkoutPhotos({ images, change, isCompact = false }: WorkoutPhotosProps) {
  const files = useAppSelector((state) => state.files.files)
  const { add, remove } = useWorkoutPhotos(images, change)
  return (
    <AddMediaGallery
      files={images.flatMap((id) => files[id] ?? [])}
      maxFiles={mostPhotos}
      onAdd={() => void add()}
      onRemove={remove}
      isCompact={isCompact}
    />
  )
}
