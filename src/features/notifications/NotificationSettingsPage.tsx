import { HXAppBar } from '../../design/views/HXAppBar'
import { HXDivider } from '../../design/views/HXDivider'
import { Page, PageBody } from '../../design/views/Page'
import { useNow } from '../../lib/useNow'
import { useNavigation, usePageTitle } from '../../navigation'
import { useAppDispatch, useAppSelector, usePending } from '../../store/hooks'
import { selectCurrentUser } from '../auth/authSelectors'
import { selectRole } from '../memberships/membershipsSelectors'
import { type SettingsChange, switches } from '../users/settings'
import { UpdateUserSettings } from '../users/usersOperations'
import { showMuteSheet } from './components/muteSheet'
import { NotificationRadioToggle } from './components/NotificationRadioToggle'
import { NotificationSwitch } from './components/NotificationSwitch'
import styles from './NotificationSettingsPage.module.css'

interface Kind {
  readonly type: Exclude<SettingsChange['type'], 'all' | 'posts'>
  readonly label: string
  readonly off?: string
  readonly example: string
}

const forSupporters: readonly Kind[] = [
  {
    type: 'chat',
    label: 'Team Chat',
    example: 'Jordan Ellis sent a message to the team',
  },
  { type: 'likes', label: 'Likes', example: 'Jordan Ellis liked your workout' },
]
const forOthers: readonly Kind[] = [
  ...forSupporters,
  {
    type: 'comments',
    label: 'Comments',
    example: 'Jordan Ellis commented on your video',
  },
  {
    type: 'chainComments',
    label: 'Comments on Posts You Commented On',
    example: "Jordan Ellis also commented on Casey's video",
  },
  {
    type: 'schedule',
    label: 'Calendar & Availability',
    off: 'Off',
    example: 'Jordan Ellis marked himself as "Going" to Monday Practice',
  },
]

/** The settings for what is pushed to the user. */
export default function NotificationSettingsPage() {
  usePageTitle('Notifications')
  const navigate = useNavigation()
  const dispatch = useAppDispatch()
  const settings = useAppSelector(selectCurrentUser)?.settings
  const role = useAppSelector(selectRole)
  const isUpdating = usePending(UpdateUserSettings)
  const isMuted = useNow(
    (now) => settings?.status === 'mute' && now < (settings.end ?? Number.POSITIVE_INFINITY),
  )
  if (!settings) return null

  const change = (to: SettingsChange) => {
    if (!isUpdating) void dispatch(UpdateUserSettings(to))
  }
  async function toggleMute() {
    if (isUpdating) return
    if (isMuted) return change({ type: 'all', status: 'none' })
    const muteType = await showMuteSheet()
    if (muteType) change({ type: 'all', status: 'mute', muteType })
  }

  return (
    <Page isGrey width="600px">
      <HXAppBar title="Notifications" onBack={navigate.back} />
      <PageBody className={styles.settings}>
        <NotificationSwitch label="Mute Notifications" value={isMuted} onChanged={() => void toggleMute()} />
        <HXDivider />
        <NotificationSwitch
          label="Post Notifications"
          value={settings.notifyPosts}
          onChanged={(notify) => change({ type: 'posts', notify })}
        />
        <HXDivider />
        <div className={styles.cards}>
          {(role === 'supporter' ? forSupporters : forOthers).map(
            ({ type, label, off = 'Coach Only', example }) => (
              <NotificationRadioToggle
                key={type}
                label={label}
                off={off}
                example={example}
                value={settings[switches[type]]}
                // Several are often set one after the other, on slow lines too.
                onChanged={(notify) => void dispatch(UpdateUserSettings({ type, notify }))}
              />
            ),
          )}
        </div>
      </PageBody>
    </Page>
  )
}
