import Tab from '@mui/material/Tab'
import Tabs from '@mui/material/Tabs'
import { type ReactNode, useEffect, useRef, useState } from 'react'
import { HXBackButton } from '../../design/buttons/HXBackButton'
import { IconButton } from '../../design/buttons/IconButton'
import { MoreIcon, SettingsIcon, WarningIcon } from '../../design/icons'
import workoutNotSaved from '../../design/pictures/workoutNotSaved.svg'
import { HXAppBar } from '../../design/views/HXAppBar'
import { HXFailedState } from '../../design/views/HXFailedState'
import { HXLoadingIndicator } from '../../design/views/HXLoadingIndicator'
import { Page, PageBody } from '../../design/views/Page'
import { useWindowSize } from '../../design/windowSize'
import type { Failure } from '../../lib/failure'
import { type ArgsOf, Kept, useNavigation, usePage, usePageTitle } from '../../navigation'
import { useAppSelector, useAppServices } from '../../store/hooks'
import { useLoaded } from '../../store/useLoaded'
import { isAuthorized } from '../memberships/membership'
import { ListUserMemberships } from '../memberships/membershipsOperations'
import { selectRole } from '../memberships/membershipsSelectors'
import { ListSquads } from '../squads/squadsOperations'
import { displayName, type User } from '../users/user'
import { GetUser } from '../users/usersOperations'
import { ProfileSettingsRoute } from '../users/usersRoutes'
import { selectUser } from '../users/usersSelectors'
import { ProfileActivityTab } from './components/ProfileActivityTab'
import { ProfileDashboardTab } from './components/ProfileDashboardTab'
import { UserProfileHeader } from './components/UserProfileHeader'
import { ProfileDetailsTab } from './details/ProfileDetailsTab'
import styles from './ProfilePage.module.css'
import type { ProfileRoute } from './profileRoutes'
import { useProfileOptions } from './useProfileOptions'

/** A member of the selected team, as others see them and as they look after themselves. */
export default function ProfilePage({ userId, scrollToNotes }: ArgsOf<typeof ProfileRoute>) {
  const navigate = useNavigation()
  const isWide = useWindowSize().isBiggerThanMedium
  const user = useAppSelector((state) => selectUser(state, userId))
  const groupId = useAppSelector(({ groups }) => groups.selectedGroup)
  usePageTitle(user ? displayName(user) : 'Profile')
  const isOwn = useAppSelector(({ auth }) => auth.userId === userId)
  const { failure, reload } = useLoaded(GetUser, { uid: userId, groupId })
  useLoaded(ListSquads, groupId !== undefined && { groupId })
  // A coach may have moved them to another squad.
  useLoaded(ListUserMemberships, isOwn ? undefined : false)
  const { analytics } = useAppServices()
  useEffect(() => analytics.log('view_profile'), [analytics])

  if (user) return <LoadedProfile user={user} scrollToNotes={scrollToNotes} />
  return (
    <Page isGrey>
      {!isWide && <HXAppBar onBack={navigate.back} />}
      <Missing failure={failure} onRetry={reload} />
    </Page>
  )
}

function Missing({ failure, onRetry }: { failure: Failure | undefined; onRetry: () => void }) {
  if (!failure)
    return (
      <div className={styles.middle}>
        <HXLoadingIndicator />
      </div>
    )
  return (
    <div className={styles.middle}>
      {failure.code === 'notFound' ? (
        <>
          <img src={workoutNotSaved} alt="" />
          <p>User not found</p>
        </>
      ) : (
        <HXFailedState message={failure.message} onRetry={onRetry} />
      )}
    </div>
  )
}

const profileTabs = { dashboard: 'Dashboard', activity: 'Activity', details: 'Details' } as const

type ProfileTab = keyof typeof profileTabs

interface LoadedProfileProps {
  user: User
  scrollToNotes: boolean | undefined
}

function LoadedProfile({ user, scrollToNotes }: LoadedProfileProps) {
  const navigate = useNavigation()
  const { canClose } = usePage()
  const isWide = useWindowSize().isBiggerThanMedium
  const isSupporter = useAppSelector((state) => selectRole(state) === 'supporter')
  return (
    <Page isGrey>
      {!isWide && (
        <HXAppBar
          centered
          title={displayName(user)}
          onBack={navigate.back}
          actions={<OptionsButton user={user} />}
        />
      )}
      {isWide && (
        <div className={styles.top}>
          <div className={styles.buttons}>
            {canClose && <HXBackButton onPressed={navigate.back} />}
            <OptionsButton user={user} />
          </div>
          <UserProfileHeader user={user} />
        </div>
      )}
      <PageBody>
        {!isWide && <UserProfileHeader user={user} />}
        {isSupporter ? (
          <div className={styles.contentWithoutTabs}>
            <ProfileDetailsTab userId={user.id} />
          </div>
        ) : (
          <ProfileTabs userId={user.id} scrollToNotes={scrollToNotes} />
        )}
      </PageBody>
    </Page>
  )
}

/** One's own settings, or what can be done about somebody else. */
function OptionsButton({ user }: { user: User }) {
  const navigate = useNavigation()
  const isCurrentUser = useAppSelector(({ auth }) => auth.userId === user.id)
  const leads = useAppSelector((state) => isAuthorized(selectRole(state)))
  const { report, showOptions } = useProfileOptions(user)
  if (isCurrentUser)
    return (
      <IconButton aria-label="Settings" onClick={() => void navigate.push(ProfileSettingsRoute)}>
        <SettingsIcon />
      </IconButton>
    )
  return (
    <IconButton
      aria-label={leads ? 'Options' : 'Report to Coaches'}
      onClick={() => void (leads ? showOptions() : report())}
    >
      {leads ? <MoreIcon /> : <WarningIcon />}
    </IconButton>
  )
}

function ProfileTabs({ userId, scrollToNotes }: { userId: number; scrollToNotes: boolean | undefined }) {
  const [tab, setTab] = useState<ProfileTab>('dashboard')
  const [measurementsOpened, setMeasurementsOpened] = useState(0)
  // A tab that was opened stays as it was left.
  const [opened, setOpened] = useState<readonly ProfileTab[]>([tab])
  const tabs = useRef<HTMLDivElement>(null)
  const bodies = useRef<HTMLDivElement>(null)

  function open(next: ProfileTab) {
    setTab(next)
    if (!opened.includes(next)) setOpened([...opened, next])
    // Begins at its top, with the header where it is.
    const [edge = 0, top = 0] = [tabs, bodies].map(({ current }) => current?.getBoundingClientRect().top)
    if (top <= edge) bodies.current?.scrollIntoView()
  }
  const views: Readonly<Record<ProfileTab, () => ReactNode>> = {
    dashboard: () => (
      <ProfileDashboardTab
        userId={userId}
        scrollToNotes={scrollToNotes}
        onOpenMeasurements={() => {
          open('details')
          setMeasurementsOpened(measurementsOpened + 1)
        }}
      />
    ),
    activity: () => <ProfileActivityTab userId={userId} />,
    details: () => (
      // Each request arranges the sections anew.
      <ProfileDetailsTab
        key={measurementsOpened}
        userId={userId}
        openSection={measurementsOpened ? 'measurementsAndSizes' : undefined}
      />
    ),
  }
  return (
    <>
      <div ref={tabs} className={styles.tabs}>
        <Tabs variant="fullWidth" value={tab} onChange={(_, next: ProfileTab) => open(next)}>
          {Object.entries(profileTabs).map(([value, label]) => (
            <Tab key={value} value={value} label={label} />
          ))}
        </Tabs>
      </div>
      <div ref={bodies} className={styles.content}>
        {opened.map((each) => (
          <div key={each} role="tabpanel" aria-label={profileTabs[each]} hidden={each !== tab}>
            <Kept shown={each === tab} inFlow>
              {views[each]()}
            </Kept>
          </div>
        ))}
      </div>
    </>
  )
}
