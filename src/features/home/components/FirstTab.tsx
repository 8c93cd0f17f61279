import { type MouseEvent, type ReactNode, useRef } from 'react'
import { scrollToTop } from '../../../design/effects/scrollToTop'
import { HXAppBar } from '../../../design/views/HXAppBar'
import { useAppDispatch, useAppSelector } from '../../../store/hooks'
import { selectSelectedGroup } from '../../groups/groupsSelectors'
import { NotificationsCounter } from '../../notifications/components/NotificationsCounter'
import { hasUnreadNotifications } from '../../notifications/notificationsSelectors'
import { OwnProfileButton } from '../../users/components/OwnProfileButton'
import { SetHomeDrawer } from '../home'
import { useDueHint } from '../useDueHint'
import styles from './FirstTab.module.css'
import { GroupSelectionButton } from './GroupSelectionButton'
import { HomeTooltip } from './HomeTooltip'

/** A tap on the bar, beside its buttons, leads back to the top of what scrolls below it. */
function leadToTop({ target, currentTarget }: MouseEvent<HTMLElement>) {
  const scroller = currentTarget.nextElementSibling
  if (scroller && !(target as Element).closest('button')) scrollToTop(scroller, 400)
}

/** The frame of the home page's first tab: which team is in front, and the way to the others. */
export function FirstTab({ children }: { children: ReactNode }) {
  const dispatch = useAppDispatch()
  const teamButton = useRef<HTMLButtonElement>(null)
  const group = useAppSelector(selectSelectedGroup)
  const hasNews = useAppSelector(hasUnreadNotifications)
  const hint = useDueHint()
  return (
    <div className={styles.tab}>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: a shortcut; keys scroll by themselves */}
      {/* biome-ignore lint/a11y/useKeyWithClickEvents: the same */}
      <div className={styles.bar} onClick={leadToTop}>
        <HXAppBar
          title={
            <GroupSelectionButton
              ref={teamButton}
              group={group}
              hasNews={hasNews}
              onPressed={() => dispatch(SetHomeDrawer(true))}
            />
          }
          actions={
            <>
              {group && <NotificationsCounter />}
              <OwnProfileButton />
            </>
          }
        />
      </div>
      {children}
      <HomeTooltip hint={hint === 'showChatTooltip' ? undefined : hint} anchor={teamButton} />
    </div>
  )
}
