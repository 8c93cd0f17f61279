import type { MouseEvent } from 'react'
import { ImageGallery } from '../../files/components/ImageGallery'
import { FeedWorkoutStats } from '../../workouts/components/FeedWorkoutStats'
import type { Workout } from '../../workouts/workout'
import styles from './HXWorkoutContent.module.css'
import { PostTexts } from './PostTexts'

interface HXWorkoutContentProps {
  workout: Workout
  /** Opens the workout; the header has a button for that. */
  onTap: () => void
}

/** What an athlete tells of a workout, with its figures and photos. */
export function HXWorkoutContent({ workout, onTap }: HXWorkoutContentProps) {
  const { name, notes, mentions, images } = workout
  const press = ({ target }: MouseEvent) => {
    if (!(target as Element).closest('a, button')) onTap()
  }
  return (
    <>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: a larger target for what has a button */}
      {/* biome-ignore lint/a11y/useKeyWithClickEvents: the header's button takes the keys */}
      <div className={styles.area} onClick={press}>
        <PostTexts title={name} details={notes} mentions={mentions} hasPhotos={images.length > 0} isStatic />
        <div className={styles.figures}>
          <FeedWorkoutStats workout={workout} />
        </div>
      </div>
      <ImageGallery images={images} />
    </>
  )
}
