import type { SvgIconComponent } from '@mui/icons-material'
import SwipeableDrawer from '@mui/material/SwipeableDrawer'
import type { MouseEvent } from 'react'
import { flushSync } from 'react-dom'
import { PlainButton } from '../../../design/buttons/PlainButton'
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
  // At once: the focus returns to the button that opened the menu before a page covers it.
  const onClose = () => flushSync(() => void dispatch(SetHomeDrawer(false)))
  // In an open chat, a finger at the edge goes back to the list of chats.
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
      // The menu would move at every tap near the edge.
      disableDiscovery
      onOpen={() => dispatch(SetHomeDrawer(true))}
      onClose={onClose}
      slotProps={{
        paper: { className: styles.drawer, 'aria-label': 'Teams' },
        swipeArea: { className: styles.edge },
        // Not `undefined` while it is open: that would take the backdrop's own handler away, which closes the menu.
        backdrop: open ? {} : { onClick: pressBelow },
      }}
    >
      <HomeDrawer onClose={onClose} />
    </SwipeableDrawer>
  )
}

/** A finger at the edge may begin to drag, and so touches the menu. If it only taps, it means what is below. */
function pressBelow({ clientX, clientY }: MouseEvent) {
  const buttons = document.elementsFromPoint(clientX, clientY).map((below) => below.closest('button'))
  buttons.find((button) => button)?.click()
}

interface Row {
  readonly label: string
  readonly Icon: SvgIconComponent
  readonly isShown: boolean | undefined
  /** The name under which a press is counted. */
  readonly event?: string
  readonly open: () => unknown
  /** Whether it leads out of the app: then the menu stays. */
  readonly isOutside?: boolean
}

function HomeDrawer({ onClose }: { onClose: () => void }) {
  const navigate = useNavigation()
  const group = useAppSelector(selectSelectedGroup)
  const role = useAppSelector(selectRole)
  const recapCampaign = useAppSelector(selectRecapCampaign)
  const { analytics, browser, remoteValues, settings } = useAppServices()
  const isInTeam = group && role !== 'supporter'

  const rows: readonly Row[] = [
    {
      label: 'Roster',
      Icon: RosterIcon,
      isShown: isInTeam,
      event: 'view_roster',
      open: () => navigate.push(GroupDetailsRoute),
    },
    {
      label: 'Videos',
      Icon: VideosIcon,
      isShown: isInTeam,
      event: 'view_video',
      open: () => navigate.push(VideosRoute, { groupId: group?.id, startingTab: 'team' }),
    },
    {
      label: 'Lineups',
      Icon: LineupIcon,
      isShown: group && isAuthorized(role) && remoteValues.getValue('showLineups'),
      event: 'view_lineups',
      open: () => navigate.push(LineupsRoute),
    },
    {
      label: recapCampaign?.name ?? '',
      Icon: TrophyIcon,
      isShown: recapCampaign !== undefined,
      open: () => navigate.push(CampaignRecapRoute),
    },
    {
      label: 'Order Torvid Kit',
      Icon: ShirtIcon,
      isShown: group?.sport === 'rowing' && remoteValues.getValue('showTorvidButton'),
      open: () => browser.open(`${settings.shop}/pages/halvex`),
      isOutside: true,
    },
    {
      label: 'Team Settings',
      Icon: SettingsIcon,
      isShown: group && role === 'coach',
      open: () => navigate.push(GroupSettingsRoute),
    },
  ]

  function choose({ event, open, isOutside }: Row) {
    if (event) analytics.log(event)
    // The menu closes under the page that comes in.
    if (!isOutside) onClose()
    open()
  }
  function addTeam() {
    onClose()
    // A new team begins as on the first day: with its schedule, or with what is due.
    void navigate.push(OnboardingRoute, { initialSignup: false, onResult: () => void navigate.restart() })
  }

  return (
    <nav className={styles.menu}>
      <div className={styles.rows}>
        <GroupSwitcher onAddTeam={addTeam} onSwitched={onClose} />
        {rows
          .filter(({ isShown }) => isShown)
          .map((row) => (
            <PlainButton key={row.label} className={styles.row} onClick={() => choose(row)}>
              <row.Icon />
              <span className={styles.label}>{row.label}</span>
              {row.isOutside && <ExternalLinkIcon />}
            </PlainButton>
          ))}
      </div>
      <div className={styles.foot}>
        {group && <InviteButton />}
        <HXDivider />
        <PlainButton className={styles.row} onClick={addTeam}>
          <AddIcon />
          Add a team
        </PlainButton>
      </div>
    </nav>
  )
}
