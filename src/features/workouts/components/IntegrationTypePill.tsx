import appleHealth from '../../../design/pictures/appleHealth.svg'
import concept2 from '../../../design/pictures/concept2.svg'
import garmin from '../../../design/pictures/garmin.svg'
import { type IntegrationType, integrationTypes } from '../integrationType'
import styles from './IntegrationTypePill.module.css'

const pictures = { garmin, concept2, appleHealth }

/** Says which service recorded a workout. */
export const IntegrationTypePill = ({ integrationType }: { integrationType: IntegrationType }) => (
  <span className={styles[integrationType]}>
    <img src={pictures[integrationType]} alt="" />
    Recorded via {integrationTypes[integrationType].name}
  </span>
)
