import ButtonBase from '@mui/material/ButtonBase'
import SwipeableDrawer from '@mui/material/SwipeableDrawer'
import {
  AddIcon,
  ExternalLinkIcon,
  LineupIcon,
  RosterIcon,
  SettingsIcon,
  ShirtIcon,
  TrophyIcon,
  VideosIcon,
} from '../../../design/icons'
import { HXDivider } from '../../../design/views/HXDivider'
import type { Route } from '../../../navigation'
import { useLayer, useNavigation, usePageContainer } from '../../../navigation'
import { useAppDispatch, useAppSelector, useAppServices } from '../../../store/hooks'
import { CampaignRecapRoute } from '../../campaign/campaignRoutes'
import { selectRecapCampaign } from '../../campaign/campaignSelectors'
import { VideosRoute } from '../../feed/feedRoutes'
import { InviteButton } from '../../groups/components/InviteButton'
import { GroupDetailsRoute, GroupSettingsRoute } from '../../groups/groupsRoutes'
import { selectSelectedGroup } from '../../groups/groupsSelectors'
import { LineupsRoute } from '../../lineups/lineupsRoutes'
import { isAuthorized } from '../../memberships/membership'
import { selectRole } from '../../memberships/membershipsSelectors'
import { OnboardingRoute } from '../../onboarding/onboardingRoutes'
import { SetHomeDrawer } from '../home'
import styles from './AppDrawer.module.css'
import { GroupSwitcher } from './GroupSwitcher'

/** The menu of the user's teams, and of what the selected one has beside its tabs. */
export default function AppDrawer() {
  const dispatch = useAppDispatch()
  const open = useAppSelector(({ home }) => home.isDrawerOpen)
  const onClose = () => void dispatch(SetHomeDrawer(false))
  // There a finger at the edge goes back to the list.
  const isInChat = useAppSelector(
    ({ home, chats }) => home.tab === 'chats' && chats.currentChat !== undefined,
  )
  const container = usePageContainer()
  useLayer(open, onClose)
  return (
    <SwipeableDrawer
      container={container}
      open={open}
      disableSwipeToOpen={isInChat}
      onOpen={() => dispatch(SetHomeDrawer(true))}
      onClose={onClose}
      slotProps={{ paper: { className: styles.drawer, 'aria-label': 'Teams' } }}
    >
      <HomeDrawer onClose={onClose} />
    </SwipeableDrawer>
  )
}

function HomeDrawer({ onClose }: { onClose: () => void }) {
  const navigate = useNavigation()
  const group = useAppSelector(selectSelectedGroup)
  const role = useAppSelector(selectRole)
  const recapCampaign = useAppSelector(selectRecapCampaign)
  const { analytics, browser, remoteValues, settings } = useAppServices()

  /** The drawer closes under the page that comes in. */
  const open = (route: Route) => () => {
    onClose()
    void navigate.push(route)
  }
  const openRoster = () => {
    analytics.log('view_roster')
    open(GroupDetailsRoute)()
  }
  const openVideos = () => {
    analytics.log('view_video')
    onClose()
    void navigate.push(VideosRoute, { groupId: group?.id, startingTab: 'team' })
  }
  const openLineups = () => {
    analytics.log('view_lineups')
    open(LineupsRoute)()
  }
  const openShop = () => void browser.open(`${settings.shop}/pages/halvex`)
  const addTeam = () => {
    onClose()
    void navigate.push(OnboardingRoute, { initialSignup: false, onResult: () => navigate.popUntil() })
  }

  return (
    <nav className={styles.menu}>
      <div className={styles.rows}>
        <GroupSwitcher onAddTeam={addTeam} onSwitched={onClose} />
        {group && role !== 'supporter' && (
          <ButtonBase className={styles.row} onClick={openRoster}>
            <RosterIcon />
            Roster
          </ButtonBase>
        )}
        {group && role !== 'supporter' && (
          <ButtonBase className={styles.row} onClick={openVideos}>
            <VideosIcon />
            Videos
          </ButtonBase>
        )}
        {group && isAuthorized(role) && remoteValues.getValue('showLineups') && (
          <ButtonBase className={styles.row} onClick={openLineups}>
            <LineupIcon />
            Lineups
          </ButtonBase>
        )}
        {recapCampaign && (
          <ButtonBase className={styles.row} onClick={open(CampaignRecapRoute)}>
            <TrophyIcon />
            {recapCampaign.name}
          </ButtonBase>
        )}
        {group?.sport === 'rowing' && settings.shop && remoteValues.getValue('showTorvidButton') && (
          <ButtonBase className={styles.row} onClick={openShop}>
            <ShirtIcon />
            Order Torvid Kit
            <ExternalLinkIcon className={styles.trailing} />
          </ButtonBase>
        )}
        {group && role === 'coach' && (
          <ButtonBase className={styles.row} onClick={open(GroupSettingsRoute)}>
            <SettingsIcon />
            Team Settings
          </ButtonBase>
        )}
      </div>
      <div className={styles.foot}>
        {group && <InviteButton />}
        <HXDivider />
        <ButtonBase className={styles.row} onClick={addTeam}>
          <AddIcon />
          Add a team
        </ButtonBase>
      </div>
    </nav>
  )
}
