/*
 * Draws the roster's tabs as buttons in the order given, with label and icon from rosterTabs.
 * Which one is selected is up to the caller, who hears of each tap, also on the tab already
 * selected.
 */
import styles from './RosterTabsHeader.module.css'
import { type RosterTab, rosterTabs } from './rosterTabs'

interface RosterTabsHeaderProps {
  tabs: readonly RosterTab[]
  selected: RosterTab
  onTapped: (tab: RosterTab) => void
}

export function RosterTabsHeader({ tabs, selected, onTapped }: RosterTabsHeaderProps) {
  return (
    <nav className={styles.tabs} aria-label="Roster">
      {tabs.map((tab) => {
        const { label, Icon } = rosterTabs[tab]
        return (
          <button
            key={tab}
            type="button"
            aria-current={tab === selected}
            className={styles.tab}
            onClick={() => onTapped(tab)}
          >
            <Icon />
            {label}
          </button>
        )
      })}
    </nav>
  )
}
