import Fab from '@mui/material/Fab'
import { Fragment, useRef } from 'react'
import { PlainButton } from '../../../design/buttons/PlainButton'
import { AddIcon, TrophyFilledIcon, TrophyIcon } from '../../../design/icons'
import { useAppSelector } from '../../../store/hooks'
import { selectActiveCampaign } from '../../campaign/campaignSelectors'
import { selectUnreadMessages } from '../../chats/chatsSelectors'
import type { HomeTab } from '../home'
import type { TabPage } from '../tabs'
import { useDueHint } from '../useDueHint'
import { HomeTooltip } from './HomeTooltip'
import styles from './HXNavigationBar.module.css'

interface HXNavigationBarProps {
  pages: readonly TabPage[]
  selected: HomeTab
  onSelect: (tab: HomeTab) => void
  /** Opens the posting menu from the middle of the bar; without it there is no such button. */
  onPost: (() => void) | undefined
}

/** Moves between the tabs of the home page. */
export function HXNavigationBar({ pages, selected, onSelect, onPost }: HXNavigationBarProps) {
  const hasCampaign = useAppSelector((state) => selectActiveCampaign(state) !== undefined)
  const hint = useDueHint()
  // On other tabs the hint would lie over what they are opened for.
  const isDue = hint === 'showChatTooltip' && selected === pages[0]?.tab
  const chats = useRef<HTMLButtonElement>(null)
  return (
    <nav className={styles.bar} aria-label="Tabs">
      {pages.map(({ tab, label, Icon, SelectedIcon }, index) => {
        const isSelected = tab === selected
        const [Plain, Filled] =
          tab === 'analytics' && hasCampaign ? [TrophyIcon, TrophyFilledIcon] : [Icon, SelectedIcon]
        const Shown = isSelected ? Filled : Plain
        return (
          <Fragment key={tab}>
            {onPost && index === pages.length / 2 && (
              <Fab className={styles.post} onClick={onPost} aria-label="Post">
                <AddIcon fontSize="large" />
              </Fab>
            )}
            <PlainButton
              ref={tab === 'chats' ? chats : undefined}
              className={`${styles.tab} ${isSelected ? styles.selected : ''}`}
              aria-current={isSelected ? 'page' : undefined}
              onClick={() => onSelect(tab)}
            >
              <Shown />
              <span className={styles.label}>{label}</span>
              {tab === 'chats' && <UnreadMessages />}
            </PlainButton>
          </Fragment>
        )
      })}
      <HomeTooltip hint={isDue ? hint : undefined} anchor={chats} />
    </nav>
  )
}

function UnreadMessages() {
  const count = useAppSelector(selectUnreadMessages)
  if (count < 1) return null
  const digits = String(count).length
  return (
    <span className={styles.unread} style={{ fontSize: digits < 3 ? 11 : 22 / digits }}>
      {count}
      <span className={styles.spoken}> unread</span>
    </span>
  )
}
