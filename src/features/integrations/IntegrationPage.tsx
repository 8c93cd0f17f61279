import { HXButton } from '../../design/buttons/HXButton'
import { showHXDialog } from '../../design/dialogs/HXDialog'
import { showToast } from '../../design/toasts/toast'
import { HXAppBar } from '../../design/views/HXAppBar'
import { HXFailedState } from '../../design/views/HXFailedState'
import { Page, PageBody } from '../../design/views/Page'
import { type ArgsOf, useNavigation, usePageTitle } from '../../navigation'
import { useAppDispatch, useAppSelector, usePending } from '../../store/hooks'
import { quietly } from '../../store/operation'
import { useLoaded } from '../../store/useLoaded'
import { integrationPictures } from '../workouts/integrationPictures'
import { type IntegrationType, integrationTypes } from '../workouts/integrationType'
import styles from './IntegrationPage.module.css'
import {
  ConnectIntegration,
  CreateIntegrationToken,
  CreateOAuth2IntegrationToken,
  DeleteIntegrationToken,
  ListUserActiveIntegrationTypes,
} from './integrationsOperations'
import type { IntegrationRoute } from './integrationsRoutes'

/** Connects one watch or logbook, or ends that. */
export default function IntegrationPage({ type }: ArgsOf<typeof IntegrationRoute>) {
  const { name } = integrationTypes[type]
  usePageTitle(name)
  const navigate = useNavigation()
  return (
    <Page width="600px">
      <HXAppBar title={name} onBack={navigate.back} />
      <PageBody className={styles.content}>
        <img className={styles.logo} src={integrationPictures[type]} alt="" />
        <p>
          Connect your {name} account to pull workouts into Halvex automatically as they are uploaded to{' '}
          {name}
        </p>
        <div className={styles.action}>
          <ConnectButton type={type} />
        </div>
      </PageBody>
    </Page>
  )
}

function ConnectButton({ type }: { type: IntegrationType }) {
  const { name } = integrationTypes[type]
  const dispatch = useAppDispatch()
  const connected = useAppSelector(({ integrations }) => integrations.activeIntegrations)
  // The connections are loaded again when the user comes back from the service's own page.
  const { failure, reload } = useLoaded(ListUserActiveIntegrationTypes)
  const isFinishing = usePending(CreateIntegrationToken, CreateOAuth2IntegrationToken)

  async function connect() {
    try {
      const isConnected = await dispatch(quietly(ConnectIntegration({ type }))).unwrap()
      // Elsewhere the user has yet to allow it.
      if (isConnected) showToast(`${name} connected successfully!`)
    } catch {
      showToast(`Failed to connect ${name}`)
    }
  }

  async function disconnect() {
    const isSure = await showHXDialog({
      title: `Disconnect ${name}`,
      bodyText: `Are you sure you want to disconnect ${name}?`,
      acceptText: 'Disconnect',
      acceptTextRed: true,
      denyText: 'Cancel',
    })
    if (!isSure) return
    try {
      await dispatch(quietly(DeleteIntegrationToken({ type }))).unwrap()
      showToast(`${name} disconnected successfully`)
    } catch {
      showToast(`Failed to disconnect ${name}`)
    }
  }

  if (!connected && failure) return <HXFailedState message={failure.message} onRetry={reload} />
  const isConnected = connected?.includes(type)
  return (
    <HXButton
      type={isConnected ? 'danger' : 'secondary'}
      label={`${isConnected ? 'Disconnect' : 'Connect'} ${name}`}
      isLoading={!connected || isFinishing}
      onPressed={() => void (isConnected ? disconnect() : connect())}
    />
  )
}
