import type { ReactNode } from 'react'
import { ordinal } from '../../../lib/numbers'
import { useAppDispatch, useAppSelector } from '../../../store/hooks'
import { selectCurrentUser } from '../../auth/authSelectors'
import { selectSelectedGroup } from '../../groups/groupsSelectors'
import { isMySquad } from '../../memberships/membershipsSelectors'
import { displayName } from '../../users/user'
import { type Campaign, type CampaignGlobalRank, type GlobalRankType, nameWithEmoji } from '../campaign'
import { GetCampaignGlobalRank, GetCampaignSquads } from '../campaignOperations'
import { selectCampaignResults, selectCampaignSquads } from '../campaignSelectors'
import styles from './CampaignRecapGlobalRank.module.css'
import { InstagramHandle } from './InstagramHandle'
import { RecapSection } from './RecapSection'
import texts from './recapTexts.module.css'

/** Where the signed-in user, their squad and their team ended among all that took part. */
export function CampaignRecapGlobalRank({ campaign }: { campaign: Campaign }) {
  const dispatch = useAppDispatch()
  const { id: campaignId } = campaign
  const { globalRank } = useAppSelector((state) => selectCampaignResults(state, campaignId))
  const squads = useAppSelector((state) => selectCampaignSquads(state, campaignId))
  const group = useAppSelector(selectSelectedGroup)
  const user = useAppSelector(selectCurrentUser)
  const mySquad = useAppSelector((state) => squads?.find(({ id }) => isMySquad(state, id)))
  const lineOf = (type: GlobalRankType, id: number | undefined) =>
    globalRank?.find((line) => line.type === type && line.id === id)
  const [ofGroup, ofSquad, ofUser] = [
    lineOf('group', group?.id),
    lineOf('squad', mySquad?.id),
    lineOf('user', user?.id),
  ]
  return (
    <RecapSection
      isLoaded={globalRank !== undefined && squads !== undefined}
      operations={[GetCampaignGlobalRank, GetCampaignSquads]}
      load={() => {
        void dispatch(GetCampaignGlobalRank())
        if (!squads) void dispatch(GetCampaignSquads({ campaignId }))
      }}
    >
      <p className={styles.lineup}>
        Altogether:
        <br />
        <Count line={ofGroup} /> teams
        <br />
        <Count line={ofSquad} /> squads
        <br />
        <Count line={ofUser} /> athletes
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

const Count = ({ line }: LineProps) => <span className={styles.count}>{line?.count ?? '-'}</span>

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
