import ButtonBase from '@mui/material/ButtonBase'
import { Fragment } from 'react'
import { AnimatedActionButton } from '../../design/buttons/AnimatedActionButton'
import type { HomeTab } from '../../features/home/home'
import styles from './HXNavigationBar.module.css'
import type { TabPage } from './tabs'

interface HXNavigationBarProps {
  readonly pages: readonly TabPage[]
  readonly selected: HomeTab
  readonly onSelect: (tab: HomeTab) => void
  /** Opens the menu of what can be posted; without it there is no such button. */
  readonly onAction?: (() => void) | undefined
}

/** The tabs at the bottom of the home page, with the posting button in their middle. */
export function HXNavigationBar({ pages, selected, onSelect, onAction }: HXNavigationBarProps) {
  const middle = Math.floor(pages.length / 2)
  return (
    <nav className={styles.bar} aria-label="Tabs">
      {pages.map(({ tab, label, Icon, SelectedIcon }, index) => {
        const isSelected = tab === selected
        const Shown = isSelected ? SelectedIcon : Icon
        return (
          <Fragment key={tab}>
            {onAction && index === middle && (
              <AnimatedActionButton open={false} onPressed={onAction} label="Share something" />
            )}
            <ButtonBase
              className={`${styles.tab} ${isSelected ? styles.selected : ''}`}
              aria-current={isSelected ? 'page' : undefined}
              onClick={() => onSelect(tab)}
            >
              <Shown />
              <span className={styles.label}>{label}</span>
            </ButtonBase>
          </Fragment>
        )
      })}
    </nav>
  )
}
