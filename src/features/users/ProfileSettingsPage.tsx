import type { ReactNode } from 'react'
import { PlainButton } from '../../design/buttons/PlainButton'
import { showErrorDialog } from '../../design/dialogs/dialogs'
import { showNativeDialog } from '../../design/dialogs/NativeDialog'
import { ForwardIcon } from '../../design/icons'
import { HalvexCard } from '../../design/views/HalvexCard'
import { HXAppBar } from '../../design/views/HXAppBar'
import { HXLoadingIndicator } from '../../design/views/HXLoadingIndicator'
import { Page, PageBody } from '../../design/views/Page'
import { useNavigation, usePageTitle } from '../../navigation'
import { useAppDispatch, useAppSelector, useAppServices, useAppStore, usePending } from '../../store/hooks'
import { quietly } from '../../store/operation'
import { SignOut } from '../auth/authOperations'
import { DeleteAccountRoute, PasswordResetRoute, UpdateEmailRoute } from '../auth/authRoutes'
import { useIdentityUser } from '../auth/useIdentityUser'
import { IntegrationsRoute } from '../integrations/integrationsRoutes'
import { selectRole } from '../memberships/membershipsSelectors'
import { NotificationSettingsRoute } from '../notifications/notificationsRoutes'
import { selectCurrentDevice } from '../notifications/notificationsSelectors'
import { countedNames } from '../outbox/outbox'
import { DiscardSubmission } from '../outbox/outboxOperations'
import { selectSubmissions } from '../outbox/outboxSelectors'
import styles from './ProfileSettingsPage.module.css'

export default function ProfileSettingsPage() {
  usePageTitle('Settings')
  const navigate = useNavigation()
  const dispatch = useAppDispatch()
  const { getState } = useAppStore()
  const { analytics, browser, settings, remoteValues } = useAppServices()
  const account = useIdentityUser()
  // As most have, until that is known.
  const hasPassword = !account || account.providers[0] === 'password'
  const hasTeam = useAppSelector(({ groups }) => groups.selectedGroup !== undefined)
  const role = useAppSelector(selectRole)
  const device = useAppSelector(selectCurrentDevice)
  const isLeaving = usePending(SignOut)
  const supportLink = remoteValues.getValue('supportLink')

  async function logOut() {
    const unsent = selectSubmissions(getState())
    const loss =
      unsent.length > 0 &&
      ` ${countedNames(unsent)} ${unsent.length === 1 ? 'isn’t' : 'aren’t'} sent yet, and may be lost.`
    const isSure = await showNativeDialog({
      title: 'Log Out',
      message: `Are you sure that you want to log out?${loss || ''}`,
      actions: [
        { label: 'Cancel', type: 'tertiary', value: false },
        { label: 'Yes', type: 'tertiary', value: true },
      ],
    })
    if (!isSure) return
    analytics.log('sign_out')
    for (const submission of unsent) dispatch(DiscardSubmission(submission))
    try {
      await dispatch(quietly(SignOut())).unwrap()
    } catch {
      void showErrorDialog('Logout failed', 'An error occurred when we tried to log you out')
    }
  }

  return (
    <Page isGrey width="600px">
      <HXAppBar title="Settings" onBack={navigate.back} />
      <PageBody className={styles.menu}>
        <Card title="Account">
          {hasTeam && (
            <Row title="Notification Preferences" onTap={() => navigate.push(NotificationSettingsRoute)} />
          )}
          {hasTeam && role !== 'supporter' && (
            <Row title="Connected Apps" onTap={() => void navigate.push(IntegrationsRoute)} />
          )}
          {hasPassword && (
            <>
              <Row title="Change Email" onTap={() => navigate.push(UpdateEmailRoute)} />
              <Row title="Change Password" onTap={() => navigate.push(PasswordResetRoute)} />
            </>
          )}
        </Card>
        <Card title="Legal Policies">
          <Row title="Terms of Service" onTap={() => browser.open(settings.terms)} />
          <Row title="Privacy Policy" onTap={() => browser.open(settings.privacy)} />
        </Card>
        <Card title="Contact Us">
          <Row title="Halvex Resources" onTap={() => browser.open(`${settings.website}/resources`)} />
          <Row title="Get Help" onTap={() => supportLink && browser.open(supportLink)} />
        </Card>
        <Card title="Other">
          <Row title="Log Out" isDanger isBusy={isLeaving} onTap={logOut} />
          <Row title="Delete Account" isDanger onTap={() => navigate.push(DeleteAccountRoute)} />
        </Card>
        <Card title="About">
          <Row title="See What's New" onTap={() => browser.open(settings.releaseNotes)} />
          <Row title="Version" value={__APP_VERSION__} />
          {device && <Row title="Device" value={device.device} />}
        </Card>
      </PageBody>
    </Page>
  )
}

const Card = ({ title, children }: { title: string; children: ReactNode }) => (
  <HalvexCard title={title} topMargin={8} bottomMargin={16} isBordered>
    <ul className={styles.rows}>{children}</ul>
  </HalvexCard>
)

interface RowProps {
  title: string
  value?: string
  isDanger?: boolean
  /** What it does is under way. */
  isBusy?: boolean
  onTap?: () => unknown
}

function Row({ title, value, isDanger, isBusy, onTap }: RowProps) {
  return (
    <li>
      {onTap ? (
        <PlainButton
          className={`${styles.row} ${isDanger ? styles.danger : ''}`}
          disabled={isBusy}
          onClick={() => void onTap()}
        >
          {title}
          {isBusy ? <HXLoadingIndicator size={24} /> : <ForwardIcon />}
        </PlainButton>
      ) : (
        <p className={styles.row}>
          {title}
          <span className={styles.value}>{value}</span>
        </p>
      )}
    </li>
  )
}
