import { lazy, type RefObject, Suspense, useEffect, useEffectEvent, useLayoutEffect, useState } from 'react'
import type { Hint } from '../../../platform/flags'
import { useAppSelector, useAppServices } from '../../../store/hooks'
import { selectUserGroups } from '../../groups/groupsSelectors'

const HXTooltipOverlay = lazy(async () => {
  const { HXTooltipOverlay } = await import('../../../design/overlays/HXTooltipOverlay')
  return { default: HXTooltipOverlay }
})

const tooltips = {
  showTeamMenuTooltip: {
    title: 'Quick Team Access',
    text: 'Tap here to see your roster, videos, lineups and more!',
  },
  showMultiGroupTooltip: {
    title: 'Introducing multi-team',
    text: 'You can change between your team spaces by tapping their names.',
  },
} satisfies Partial<Record<Hint, unknown>>

/** Introduces the menu of teams, once for each user: it has been seen when it was closed, or the menu opened. */
export function TeamTooltip({ anchor }: { readonly anchor: RefObject<HTMLElement | null> }) {
  const { flags } = useAppServices()
  const userId = useAppSelector(({ auth }) => auth.user?.id)
  const hasTeams = useAppSelector((state) => selectUserGroups(state).length > 1)
  const isDrawerOpen = useAppSelector(({ navigation }) => navigation.homeDrawerOpen)
  const [, setSeen] = useState(0)

  const isDue = (hint: Hint) => userId !== undefined && flags.shows(hint, userId)
  const due = isDue('showTeamMenuTooltip')
    ? 'showTeamMenuTooltip'
    : hasTeams && isDue('showMultiGroupTooltip')
      ? 'showMultiGroupTooltip'
      : undefined

  const see = () => {
    if (!due || userId === undefined) return
    flags.hide(due, userId)
    setSeen((count) => count + 1)
  }
  const seeInDrawer = useEffectEvent(see)
  useEffect(() => {
    if (isDrawerOpen) seeInDrawer()
  }, [isDrawerOpen])

  const [bottom, setBottom] = useState<number>()
  useLayoutEffect(() => setBottom(anchor.current?.getBoundingClientRect().bottom), [anchor])

  if (!due || bottom === undefined || isDrawerOpen) return null
  return (
    <Suspense>
      <HXTooltipOverlay
        key={due}
        {...tooltips[due]}
        alignment="topLeft"
        top={bottom + 6}
        left={9}
        onClose={see}
      />
    </Suspense>
  )
}
