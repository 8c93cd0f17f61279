import { useAppSelector } from '../../../store/hooks'
import { CampaignCard } from '../../campaign/CampaignCard'
import { InviteCard } from '../../groups/InviteCard'
import { StreaksCarousel } from '../../streaks/StreaksCarousel'
import { StreaksFeedDisplay } from '../../streaks/StreaksFeedDisplay'
import { OnboardingChecklistCard } from '../../tasks/OnboardingChecklistCard'
import { selectWaitingPosts } from '../feedSelectors'
import styles from './FeedTop.module.css'
import { LoadingFeedCard } from './LoadingFeedCard'
import { useScrollToTop } from './useScrollToTop'

/** The cards for today above the posts, and the user's own posts that are still on their way. */
export function FeedTop() {
  const submissions = useAppSelector(selectWaitingPosts)
  const top = useScrollToTop()
  return (
    <div ref={top} className={styles.top}>
      <CampaignCard streaksPage={<StreaksCarousel />} otherwise={<StreaksFeedDisplay />} />
      <OnboardingChecklistCard otherwise={<InviteCard />} />
      {submissions.map((submission) => (
        <LoadingFeedCard key={submission.id} submission={submission} />
      ))}
    </div>
  )
}
