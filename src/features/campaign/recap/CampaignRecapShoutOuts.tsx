import { ProfilePicture } from '../../../design/avatars/ProfilePicture'
import { counted } from '../../../lib/texts'
import { useAppSelector } from '../../../store/hooks'
import { useLoaded } from '../../../store/useLoaded'
import { displayName, isCoach } from '../../users/user'
import type { Campaign, CampaignShoutOut, CampaignShoutOutType } from '../campaign'
import { GetCampaignShoutOuts } from '../campaignOperations'
import { selectCampaignResults } from '../campaignSelectors'
import styles from './CampaignRecapShoutOuts.module.css'
import { RecapSection } from './RecapSection'
import { seasonOf } from './recap'
import texts from './recapTexts.module.css'

/** Who stood out, and goodbye. */
export function CampaignRecapShoutOuts({ campaign }: { campaign: Campaign }) {
  const loaded = useLoaded(GetCampaignShoutOuts)
  const { shoutOuts } = useAppSelector((state) => selectCampaignResults(state, campaign.id))
  return (
    <RecapSection isLoaded={shoutOuts !== undefined} {...loaded}>
      <h2 className={texts.headline}>Special shoutouts to those who went above and beyond</h2>
      <ul className={styles.grid}>
        {shoutOuts?.map((shoutOut) => (
          <ShoutOut key={shoutOut.type} {...shoutOut} />
        ))}
      </ul>
      <p className={texts.headline}>Thanks for spending your {seasonOf(campaign)} with us!</p>
    </RecapSection>
  )
}

const distinctions: Readonly<
  Record<CampaignShoutOutType, { readonly title: string; readonly text: (value: number) => string }>
> = {
  engagements: {
    title: 'Halvex MVP',
    text: (value) => counted(Math.round(value), 'engagement', 'engagements'),
  },
  likesGiven: { title: 'Biggest Heart', text: (value) => `${counted(value, 'like', 'likes')} given` },
  averageEffort: { title: '“Hardest” Worker', text: (value) => `${value.toFixed(1)} avg. Effort` },
  workoutPicture: {
    title: 'Team Influencer',
    text: (value) => `${counted(Math.round(value), 'picture', 'pictures')} posted`,
  },
}

function ShoutOut({ userId, type, value }: CampaignShoutOut) {
  const user = useAppSelector(({ users }) => users[userId])
  const groupId = useAppSelector(({ groups }) => groups.selectedGroup)
  const name = user ? displayName(user) : ''
  const { title, text } = distinctions[type]
  return (
    <li className={styles.person}>
      <ProfilePicture
        name={name}
        imageUrl={user?.image}
        radius={40}
        showCoachBanner={user && isCoach(user, groupId)}
      />
      <span className={styles.name}>{name}</span>
      <span className={styles.text}>{title}</span>
      <span className={styles.text}>{text(value)}</span>
    </li>
  )
}
