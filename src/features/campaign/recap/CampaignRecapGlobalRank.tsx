import type { ReactNode } from 'react'
import { ordinal } from '../../../lib/numbers'
import { useAppSelector } from '../../../store/hooks'
import { allOf, useLoaded } from '../../../store/useLoaded'
import { selectCurrentUser } from '../../auth/authSelectors'
import { selectSelectedGroup } from '../../groups/groupsSelectors'
import { displayName } from '../../users/user'
import { type Campaign, type CampaignGlobalRank, nameWithEmoji } from '../campaign'
import { GetCampaignGlobalRank, GetCampaignSquads } from '../campaignOperations'
import { selectCampaignResults, selectCampaignSquads } from '../campaignSelectors'
import styles from './CampaignRecapGlobalRank.module.css'
import { InstagramHandle } from './InstagramHandle'
import { RecapSection } from './RecapSection'
import texts from './recapTexts.module.css'

/** Where the signed-in user, their squad and their team ended among all that took part. */
export function CampaignRecapGlobalRank({ campaign }: { campaign: Campaign }) {
  const { id: campaignId } = campaign
  const loaded = allOf(useLoaded(GetCampaignGlobalRank), useLoaded(GetCampaignSquads, { campaignId }))
  const { globalRank } = useAppSelector((state) => selectCampaignResults(state, campaignId))
  const squads = useAppSelector((state) => selectCampaignSquads(state, campaignId))
  const group = useAppSelector(selectSelectedGroup)
  const user = useAppSelector(selectCurrentUser)
  const ofGroup = globalRank?.find(({ type, id }) => type === 'group' && id === group?.id)
  // The one in which they were at the end.
  const ofSquad = globalRank?.find(({ type, id }) => type === 'squad' && squads?.some((one) => one.id === id))
  const ofUser = globalRank?.find(({ type }) => type === 'user')
  const mySquad = squads?.find(({ id }) => id === ofSquad?.id)
  return (
    <RecapSection isLoaded={globalRank !== undefined && squads !== undefined} {...loaded}>
      <p className={styles.lineup}>
        Altogether:
        <br />
        <Count line={ofGroup} one="team" many="teams" />
        <br />
        <Count line={ofSquad} one="squad" many="squads" />
        <br />
        <Count line={ofUser} one="athlete" many="athletes" />
        <br />
        took part in {nameWithEmoji(campaign)}
      </p>
      <section>
        <h2 className={texts.headline}>Here's how you stack up:</h2>
        <dl className={styles.results}>
          <Place line={ofGroup}>{group?.name ?? 'Team'}</Place>
          <Place line={ofSquad}>{mySquad?.name ?? 'Not in a squad'}</Place>
          <Place line={ofUser}>{user ? displayName(user) : 'Athlete'}</Place>
        </dl>
      </section>
      <p className={texts.headline}>
        Follow what's going on in the community on IG <InstagramHandle />
      </p>
    </RecapSection>
  )
}

interface LineProps {
  line: CampaignGlobalRank | undefined
}

const Count = ({ line, one, many }: LineProps & { one: string; many: string }) => (
  <>
    <span className={styles.count}>{line?.count ?? '-'}</span> {line?.count === 1 ? one : many}
  </>
)

const Place = ({ line, children }: LineProps & { children: ReactNode }) => (
  <div className={styles.result}>
    <dt className={styles.name}>{children}</dt>
    <dd className={styles.place}>
      {line?.rank === undefined ? (
        '-'
      ) : (
        <>
          <span className={styles.rank}>{line.rank}</span>
          {ordinal(line.rank).slice(String(line.rank).length)}
        </>
      )}
    </dd>
  </div>
)
