/*
 * Draws one button for each page it is given and hands the tab of a clicked one to onSelect. It
 * holds no state of its own: the highlight follows selected, so a click shows only once the parent
 * passes a new value.
 */
import ButtonBase from '@mui/material/ButtonBase'
import type { HomeTab } from '../../features/home/home'
import styles from './HXNavigationBar.module.css'
import type { TabPage } from './tabs'

interface HXNavigationBarProps {
  pages: readonly TabPage[]
  selected: HomeTab
  onSelect: (tab: HomeTab) => void
}

/** The tabs at the bottom of the home page. */
export const HXNavigationBar = ({ pages, selected, onSelect }: HXNavigationBarProps) => (
  <nav className={styles.bar} aria-label="Tabs">
    {pages.map(({ tab, label, Icon, SelectedIcon }) => {
      // When selected matches none of the pages, no button is highlighted or marked as current.
      const isSelected = tab === selected
      const Shown = isSelected ? SelectedIcon : Icon
      return (
        <ButtonBase
          key={tab}
          className={`${styles.tab} ${isSelected ? styles.selected : ''}`}
          aria-current={isSelected ? 'page' : undefined}
          onClick={() => onSelect(tab)}
        >
          <Shown />
          <span className={styles.label}>{label}</span>
        </ButtonBase>
      )
    })}
  </nav>
)
