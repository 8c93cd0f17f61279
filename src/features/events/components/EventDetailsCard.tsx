import { ProfilePicture } from '../../../design/avatars/ProfilePicture'
import { HXPlainSection } from '../../../design/views/HXPlainSection'
import { isNullOrEmpty } from '../../../lib/texts'
import { useAppSelector } from '../../../store/hooks'
import type { CalendarEntry } from '../../calendar/calendarEntry'
import { EventTimeLocationDetails } from '../../calendar/components/EventTimeLocationDetails'
import { WrittenText } from '../../comments/components/WrittenText'
import { ImageGallery } from '../../files/components/ImageGallery'
import { displayName, isBot } from '../../users/user'
import { selectUser } from '../../users/usersSelectors'
import styles from './EventDetailsCard.module.css'

export const EventDetailsCard = ({ entry }: { entry: CalendarEntry }) => (
  <HXPlainSection title={entry.title} titleStyle="headlineSmall" className={styles.card}>
    <div className={styles.details}>
      <EventTimeLocationDetails entry={entry} showDate />
      <Scheduler entry={entry} />
      {!isNullOrEmpty(entry.notes) && (
        <p className={styles.notes}>
          <WrittenText text={entry.notes} mentions={entry.mentions} />
        </p>
      )}
      <ImageGallery of="event" images={entry.media} />
    </div>
  </HXPlainSection>
)

/** A partner's trainings come from a bot, and go by the partner's name. */
const partner = { name: 'Torvid', image: undefined }

function Scheduler({ entry: { uid, groupId, title } }: { entry: CalendarEntry }) {
  const user = useAppSelector((state) => selectUser(state, uid))
  if (!user) return null
  const isPartner = isBot(user, groupId) && title.includes(partner.name)
  const { name, image } = isPartner ? partner : { name: displayName(user), image: user.image }
  return (
    <p className={styles.scheduler}>
      <ProfilePicture name={name} imageUrl={image} radius={12} />
      Scheduled by {name}
    </p>
  )
}
