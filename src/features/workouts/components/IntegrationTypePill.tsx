import { integrationPictures } from '../integrationPictures'
import { type IntegrationType, integrationTypes } from '../integrationType'
import styles from './IntegrationTypePill.module.css'

/** Says which service recorded a workout. */
export const IntegrationTypePill = ({ integrationType }: { integrationType: IntegrationType }) => (
  <span className={styles[integrationType]}>
    <img src={integrationPictures[integrationType]} alt="" />
    Recorded via {integrationTypes[integrationType].name}
  </span>
)
