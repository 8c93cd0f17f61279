import { useEffect, useState } from 'react'
import { HXButton } from '../../design/buttons/HXButton'
import { PlainButton } from '../../design/buttons/PlainButton'
import { ForwardIcon } from '../../design/icons'
import { showToast } from '../../design/toasts/toast'
import { HalvexCard } from '../../design/views/HalvexCard'
import { HXAppBar } from '../../design/views/HXAppBar'
import { Page, PageBody } from '../../design/views/Page'
import { useNavigation, usePageTitle } from '../../navigation'
import { openHealthKit } from '../../platform/healthData'
import { useAppServices } from '../../store/hooks'
import { integrationPictures } from '../workouts/integrationPictures'
import { type IntegrationType, integrationTypes } from '../workouts/integrationType'
import styles from './IntegrationsPage.module.css'
import { IntegrationRoute } from './integrationsRoutes'

const types = Object.keys(integrationTypes) as IntegrationType[]

/** The watches and logbooks whose workouts can come in by themselves. */
export default function IntegrationsPage() {
  usePageTitle('Connected Apps')
  const navigate = useNavigation()
  const { browser, settings } = useAppServices()
  const hasHealthData = useHealthData()

  function openForm() {
    if (!browser.open(`${settings.website}/apps`)) showToast('Failed to open the form')
  }

  return (
    <Page isGrey width="600px">
      <HXAppBar title="Connected Apps" onBack={navigate.back} />
      <PageBody className={styles.content}>
        <HalvexCard>
          <ul className={styles.apps}>
            {types
              .filter((type) => type !== 'appleHealth' || hasHealthData)
              .map((type) => (
                <li key={type}>
                  <PlainButton
                    className={styles.app}
                    onClick={() => void navigate.push(IntegrationRoute, { type })}
                  >
                    <img src={integrationPictures[type]} alt="" width={40} height={40} />
                    <span className={styles.name}>{integrationTypes[type].label}</span>
                    <ForwardIcon />
                  </PlainButton>
                </li>
              ))}
          </ul>
        </HalvexCard>
        <div className={styles.others}>
          <p>Help shape the future of Halvex by telling us what apps to connect to next!</p>
          <HXButton type="secondary" label="I have a different app" onPressed={openForm} />
        </div>
      </PageBody>
    </Page>
  )
}

/** Whether this phone has a health store. */
function useHealthData(): boolean {
  const { settings } = useAppServices()
  const [isAvailable, setAvailable] = useState(false)
  useEffect(() => {
    void openHealthKit(settings)
      .then((health) => health?.isHealthKitAvailable() ?? false)
      .then(setAvailable)
  }, [settings])
  return isAvailable
}
