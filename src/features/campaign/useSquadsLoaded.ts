import { allOf, useLoaded } from '../../store/useLoaded'
import { GetCampaignSquads, GetSquadsPoints } from './campaignOperations'

/** Keeps the squads of a campaign true, with their points. */
export const useSquadsLoaded = (campaignId: number) =>
  allOf(useLoaded(GetCampaignSquads, { campaignId }), useLoaded(GetSquadsPoints, { campaignId }))
