import { useEffect, useEffectEvent } from 'react'
import { ProfilePicture } from '../../design/avatars/ProfilePicture'
import { HXButton } from '../../design/buttons/HXButton'
import { IconButton } from '../../design/buttons/IconButton'
import { SettingsIcon } from '../../design/icons'
import { HXAppBar } from '../../design/views/HXAppBar'
import { Page, PageBody } from '../../design/views/Page'
import { second } from '../../lib/spans'
import { useRegularly } from '../../lib/useRegularly'
import { type ArgsOf, useNavigation, usePage, usePageTitle } from '../../navigation'
import { useAppSelector } from '../../store/hooks'
import { useLoaded } from '../../store/useLoaded'
import { selectCurrentUser } from '../auth/authSelectors'
import { ListGroups } from '../groups/groupsOperations'
import { selectUserGroups } from '../groups/groupsSelectors'
import { displayName } from '../users/user'
import { ProfileSettingsRoute } from '../users/usersRoutes'
import { OnboardingRoute, type SinglePlayerRoute } from './onboardingRoutes'
import styles from './SinglePlayerPage.module.css'

/** The home of somebody who belongs to no team. */
export default function SinglePlayerPage({ onResult }: ArgsOf<typeof SinglePlayerRoute>) {
  usePageTitle('Halvex')
  const navigate = useNavigation()
  const user = useAppSelector(selectCurrentUser)
  const { isTop } = usePage()
  const hasTeam = useAppSelector((state) => selectUserGroups(state).length > 0)
  const goOn = useEffectEvent(() => onResult(true))
  // The user may also have joined a team on another device, or by an invitation that was opened over this page.
  useRegularly(10 * second, useLoaded(ListGroups).reload)
  useEffect(() => {
    if (isTop && hasTeam) goOn()
  }, [isTop, hasTeam])

  const open = (start: { startOnJoin?: boolean; startOnCreate?: boolean }) => () =>
    void navigate.push(OnboardingRoute, { initialSignup: false, onResult, ...start })
  return (
    <Page width="480px">
      <HXAppBar
        title="Halvex"
        centered
        actions={
          <IconButton aria-label="Settings" onClick={() => navigate.push(ProfileSettingsRoute)}>
            <SettingsIcon />
          </IconButton>
        }
      />
      <PageBody className={styles.content}>
        <h2 className={styles.title}>Looks like you aren't on a team</h2>
        {user && (
          <div className={styles.user}>
            <ProfilePicture imageUrl={user.image} name={displayName(user)} radius={54} />
            <p className={styles.name}>{displayName(user)}</p>
            {user.email && <p className={styles.text}>Email: {user.email}</p>}
          </div>
        )}
        <p className={styles.text}>
          Join an existing team or create a new one to continue with Halvex. Your personal data will move to
          your new team.
        </p>
        <div className={styles.buttons}>
          <HXButton type="secondary" label="Join a Team" onPressed={open({ startOnJoin: true })} />
          <HXButton type="tertiary" label="Create a Team" onPressed={open({ startOnCreate: true })} />
        </div>
      </PageBody>
    </Page>
  )
}
