import appleHealth from '../../design/pictures/appleHealth.svg'
import concept2 from '../../design/pictures/concept2.svg'
import garmin from '../../design/pictures/garmin.svg'
import type { IntegrationType } from './integrationType'

export const integrationPictures: Readonly<Record<IntegrationType, string>> = {
  garmin,
  concept2,
  appleHealth,
}
