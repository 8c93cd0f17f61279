import { IconButton } from '../../design/buttons/IconButton'
import { InfoIcon } from '../../design/icons'
import { HXAppBar } from '../../design/views/HXAppBar'
import { HXLoadingIndicator } from '../../design/views/HXLoadingIndicator'
import { Page } from '../../design/views/Page'
import { PullToRefresh } from '../../design/views/PullToRefresh'
import { useNavigation } from '../../navigation'
import { useAppDispatch, useAppSelector, useAppServices } from '../../store/hooks'
import { refresh, useLoaded } from '../../store/useLoaded'
import { LeaderboardRoute, MyTrainingRoute, SquadsTrainingRoute } from '../analytics/analyticsRoutes'
import { KnownCampaigns } from '../analytics/components/KnownCampaigns'
import { selectCurrentUser } from '../auth/authSelectors'
import { nameWithEmoji } from '../campaign/campaign'
import { selectActiveCampaign } from '../campaign/campaignSelectors'
import { CampaignProgressBar } from '../campaign/components/CampaignProgressBar'
import { CampaignRecapResultsModule } from '../campaign/recap/CampaignRecapResultsModule'
import { JournalTile } from '../journal/components/JournalTile'
import { JournalResultsRoute } from '../journal/journalRoutes'
import { ListUnansweredQuestions } from '../journal/journalsOperations'
import { reaches } from '../memberships/membership'
import { selectRole } from '../memberships/membershipsSelectors'
import { DashboardPart } from '../profile/components/DashboardPart'
import { OwnProfileButton } from '../users/components/OwnProfileButton'
import type { User } from '../users/user'
import styles from './SummaryPage.module.css'

/** The analytics tab: how the team and the signed-in user train and feel. */
export default function SummaryPage() {
  const { browser } = useAppServices()
  const user = useAppSelector(selectCurrentUser)
  const campaign = useAppSelector(selectActiveCampaign)
  return (
    <Page isGrey>
      <HXAppBar
        title={campaign ? nameWithEmoji(campaign) : 'Analytics'}
        actions={
          <>
            {campaign?.websiteUrl && (
              <IconButton
                color="primary"
                aria-label={`About ${campaign.name}`}
                onClick={() => browser.open(campaign.websiteUrl)}
              >
                <InfoIcon />
              </IconButton>
            )}
            <OwnProfileButton />
          </>
        }
      />
      {campaign && <CampaignProgressBar campaign={campaign} />}
      <KnownCampaigns>{user && <Components user={user} />}</KnownCampaigns>
    </Page>
  )
}

function Components({ user: { id: userId } }: { user: User }) {
  const navigate = useNavigation()
  const dispatch = useAppDispatch()
  const campaignId = useAppSelector((state) => selectActiveCampaign(state)?.id)
  const hasTeam = useAppSelector(({ groups }) => groups.selectedGroup !== undefined)
  const isCoach = useAppSelector((state) => reaches(selectRole(state), 'coach'))
  // The cards wait until it is known whether the check-in stands on top of them.
  const hasQuestions = useAppSelector(({ journal }) => journal.unansweredQuestions !== undefined)
  const { failure } = useLoaded(ListUnansweredQuestions)
  const isSettled = hasQuestions || failure !== undefined
  const openTraining = (uid: number) => void navigate.push(MyTrainingRoute, { uid })
  const hasCampaign = campaignId !== undefined
  return (
    <PullToRefresh label="Analytics" onRefresh={() => dispatch(refresh())}>
      {!isSettled && (
        <div className={styles.middle}>
          <HXLoadingIndicator />
        </div>
      )}
      {/* Its parts load meanwhile. */}
      <div className={isSettled ? styles.components : styles.waiting}>
        <CampaignRecapResultsModule />
        <JournalTile />
        {hasCampaign && (
          <DashboardPart
            component="squadLeaderboard"
            userId={userId}
            onTap={() => void navigate.push(SquadsTrainingRoute)}
          />
        )}
        {hasTeam && (
          <DashboardPart
            component="leaderboard"
            userId={userId}
            onTap={() => void navigate.push(LeaderboardRoute)}
            onUserTap={openTraining}
          />
        )}
        <DashboardPart
          component="trainingVolume"
          userId={userId}
          showPoints={hasCampaign}
          onTap={() => openTraining(userId)}
        />
        <DashboardPart component="readiness" userId={userId} />
        <DashboardPart
          component="dailyCheckIn"
          userId={userId}
          onTap={() => void navigate.push(JournalResultsRoute, isCoach ? {} : { uid: userId })}
        />
      </div>
    </PullToRefresh>
  )
}
