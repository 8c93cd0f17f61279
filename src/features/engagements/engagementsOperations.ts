import { operation } from '../../store/operation'
import { type EngagementsList, engagementsKey } from './engagement'

/** Loads how much a member did in the app. */
export const ListEngagements = operation(
  'ListEngagements',
  (list: EngagementsList, { services }) => services.engagements.listEngagements(list),
  { pendingId: (list) => `ListEngagements-${engagementsKey(list)}`, failure: 'page' },
)
