import { ProfilePicture } from '../../../design/avatars/ProfilePicture'
import { useNavigation } from '../../../navigation'
import { useAppSelector } from '../../../store/hooks'
import { ImageGallery } from '../../files/components/ImageGallery'
import { ProfileRoute } from '../../profile/profileRoutes'
import { selectHidden } from '../../reports/reportsSelectors'
import { displayName, isCoach } from '../../users/user'
import { selectUser } from '../../users/usersSelectors'
import type { Remark } from '../../workouts/workout'
import { PostTexts } from './PostTexts'
import styles from './RemarkView.module.css'

/** The words and photos of whoever logged a workout for others, under their own name. */
export function RemarkView({ remark: { uid, notes, mentions, images } }: { remark: Remark }) {
  const navigate = useNavigation()
  const author = useAppSelector((state) => selectUser(state, uid))
  const groupId = useAppSelector(({ groups }) => groups.selectedGroup)
  const isHidden = useAppSelector((state) => selectHidden(state).users[uid])
  if (!author || isHidden) return null
  const name = displayName(author)
  return (
    <section className={styles.remark} aria-label={`Words of ${name}`}>
      <button
        type="button"
        className={styles.author}
        onClick={() => void navigate.push(ProfileRoute, { userId: uid })}
      >
        <ProfilePicture
          name={name}
          imageUrl={author.image}
          radius={16}
          showCoachBanner={isCoach(author, groupId)}
        />
        <span>
          <strong>{name}</strong> logged this workout
        </span>
      </button>
      <PostTexts title={undefined} details={notes} mentions={mentions} hasPhotos={images.length > 0} />
      <ImageGallery of="together" images={images} />
    </section>
  )
}
