/*
 * Keeps no list of its own: it draws one tag for each id it is given, and a removal hands a new
 * list to the owner through `onChanged`, which must pass it back in before anything changes here.
 * Adding happens on the search page, which gets the same callback.
 */
import { PlainButton } from '../../../design/buttons/PlainButton'
import { CloseIcon, InviteIcon } from '../../../design/icons'
import { useNavigation } from '../../../navigation'
import { useAppSelector } from '../../../store/hooks'
import { VideoSearchTeammateRoute } from '../videosRoutes'
import { taggedName, toggleVideoTag } from '../videoTags'
import styles from './VideoAthletesForm.module.css'

interface VideoAthletesFormProps {
  /** The ids of who can be seen in the video. */
  tags: readonly number[]
  /**
   * Takes the whole new list, not the difference: removing 3 from [3, 5] hands over [5].
   */
  onChanged: (tags: readonly number[]) => void
}

/** Who can be seen in a video that is being posted or changed. */
export function VideoAthletesForm({ tags, onChanged }: VideoAthletesFormProps) {
  const navigate = useNavigation()
  // The search page starts from the tags as they are at the press.
  const add = () => void navigate.push(VideoSearchTeammateRoute, { tags, onChanged })
  return (
    <div className={styles.field}>
      <span className={styles.label}>Athlete(s)</span>
      {tags.length > 0 && (
        <ul className={styles.tags}>
          {tags.map((userId) => (
            <TeammateTag
              key={userId}
              userId={userId}
              onRemoved={() => onChanged(toggleVideoTag(tags, userId))}
            />
          ))}
        </ul>
      )}
      <PlainButton className={styles.add} aria-label="Add an Athlete" onClick={add}>
        <InviteIcon fontSize="small" />
        {tags.length === 0 && 'Add an Athlete'}
      </PlainButton>
    </div>
  )
}

/**
 * Somebody missing from the stored users still gets a tag, named "User Not in Team", and can be
 * removed.
 */
function TeammateTag({ userId, onRemoved }: { userId: number; onRemoved: () => void }) {
  const name = taggedName(useAppSelector(({ users }) => users[userId]))
  return (
    <li className={styles.tag}>
      <span className={styles.name}>{name}</span>
      <button type="button" className={styles.remove} aria-label={`Remove ${name}`} onClick={onRemoved}>
        <CloseIcon />
      </button>
    </li>
  )
}
