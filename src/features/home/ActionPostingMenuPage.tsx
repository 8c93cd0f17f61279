import type { SvgIconComponent } from '@mui/icons-material'
import { useEffect, useState } from 'react'
import { ActionButton } from '../../design/buttons/ActionButton'
import { AnimatedActionButton } from '../../design/buttons/AnimatedActionButton'
import { EditIcon, EventIcon, VideoIcon, WorkoutIcon } from '../../design/icons'
import { HXColors } from '../../design/theme/tokens'
import { showToast } from '../../design/toasts/toast'
import { CircularBackground } from '../../design/views/CircularBackground'
import { wait } from '../../lib/wait'
import { useLeaveGuard, useNavigation, usePageTitle } from '../../navigation'
import { useAppSelector } from '../../store/hooks'
import { PostAnnouncementRoute } from '../announcements/announcementsRoutes'
import { selectCurrentUser } from '../auth/authSelectors'
import { CreateEventRoute } from '../events/eventsRoutes'
import { GalleryPickerRoute } from '../files/filesRoutes'
import { VideoPreviewRoute } from '../videos/videosRoutes'
import { CreateWorkoutRoute } from '../workoutForm/workoutFormRoutes'
import styles from './ActionPostingMenuPage.module.css'

/** As long as the style sheet takes to close the menu. */
const closingTime = 500

interface Choice {
  readonly label: string
  readonly icon: SvgIconComponent
  readonly choose: () => unknown
}

/** The menu of what can be shared. Lies over the home page, out of whose middle button it grows. */
export default function ActionPostingMenuPage() {
  usePageTitle('Post')
  const navigate = useNavigation()
  const name = useAppSelector((state) => selectCurrentUser(state)?.firstName)
  const hasTeam = useAppSelector(({ groups }) => groups.selectedGroup !== undefined)
  const [isOpen, setOpen] = useState(false)
  useEffect(() => {
    const frame = requestAnimationFrame(() => setOpen(true))
    return () => cancelAnimationFrame(frame)
  }, [])
  async function fold() {
    setOpen(false)
    await wait(closingTime)
    return true
  }
  useLeaveGuard(fold, { hasChanges: false })

  async function postVideo() {
    const [file] = (await navigate.push(GalleryPickerRoute, { maxImages: 1, isVideo: true })) ?? []
    if (file) await navigate.replace(VideoPreviewRoute, { file, isEdit: true, pushedFromPostMenu: true })
  }
  const inTeam = (what: string, choose: () => unknown) => () =>
    hasTeam ? choose() : showToast(`You must be in a team to post ${what}`)
  const choices: readonly Choice[] = [
    {
      label: 'Workout',
      icon: WorkoutIcon,
      choose: () => navigate.replace(CreateWorkoutRoute, {}),
    },
    { label: 'Video', icon: VideoIcon, choose: inTeam('a video', postVideo) },
    {
      label: 'Post',
      icon: EditIcon,
      choose: inTeam('an announcement', () => navigate.replace(PostAnnouncementRoute)),
    },
    { label: 'Event', icon: EventIcon, choose: () => navigate.replace(CreateEventRoute) },
  ]

  return (
    <main className={`${styles.menu} ${isOpen ? styles.open : ''}`}>
      <CircularBackground open={isOpen} lift={6} />
      <div className={styles.choices}>
        <h1 className={styles.greeting}>
          Hi {name},{'\n'}What would you like to share?
        </h1>
        {choices.map(({ label, icon, choose }) => (
          <ActionButton
            key={label}
            label={label}
            icon={icon}
            color={HXColors.background}
            spacing={4}
            onPressed={() => void choose()}
          />
        ))}
      </div>
      <div className={styles.button}>
        <AnimatedActionButton open={isOpen} label="Close" onPressed={navigate.back} />
      </div>
    </main>
  )
}
