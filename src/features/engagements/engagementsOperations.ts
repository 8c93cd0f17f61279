import { load } from '../../store/operation'
import { type EngagementsList, engagementsKey } from './engagement'

/** Loads how much a member did in the app. */
export const ListEngagements = load(
  'ListEngagements',
  (list: EngagementsList, { services }) => services.engagements.listEngagements(list),
  { pendingId: (list) => `ListEngagements-${engagementsKey(list)}` },
)
