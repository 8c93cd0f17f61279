import { type RefObject, Suspense, useEffect, useState } from 'react'
import { late } from '../../../lib/late'
import type { Hint } from '../../../platform/flags'
import { useAppDispatch } from '../../../store/hooks'
import { SeeHint } from '../home'

const HXTooltipOverlay = late(async () => {
  const { HXTooltipOverlay } = await import('../../../design/overlays/HXTooltipOverlay')
  return { default: HXTooltipOverlay }
})

const tooltips: Partial<Record<Hint, { readonly title: string; readonly text: string }>> = {
  showTeamMenuTooltip: {
    title: 'Quick Team Access',
    text: 'Tap here to see your roster, videos, lineups and more!',
  },
  showMultiGroupTooltip: {
    title: 'Introducing multi-team',
    text: 'You can change between your team spaces by tapping their names.',
  },
  showChatTooltip: {
    title: 'New Chat Features are Here!',
    text: 'Create multiple group chats to manage team conversations all in one place!',
  },
}

interface HomeTooltipProps {
  hint: Hint | undefined
  /** The button that it points at. */
  anchor: RefObject<HTMLElement | null>
}

/** Introduces a button of the home page. */
export function HomeTooltip({ hint, anchor }: HomeTooltipProps) {
  const dispatch = useAppDispatch()

  const isReading = useIsReading()

  const tooltip = hint && tooltips[hint]
  if (!tooltip) return null
  return (
    <Suspense>
      <HXTooltipOverlay
        key={hint}
        {...tooltip}
        open={!isReading}
        anchor={anchor}
        alignment={hint === 'showChatTooltip' ? 'bottomRight' : 'topLeft'}
        onClose={() => dispatch(SeeHint(hint))}
      />
    </Suspense>
  )
}

/** Whether the user scrolls, and so reads what lies below: the hint makes room, and is there again the next time. */
function useIsReading(): boolean {
  const [isReading, setReading] = useState(false)
  useEffect(() => {
    const heard = { once: true, passive: true, capture: true }
    const follow = () => setReading(true)
    for (const type of ['wheel', 'touchmove']) window.addEventListener(type, follow, heard)
    return () => {
      for (const type of ['wheel', 'touchmove']) window.removeEventListener(type, follow, heard)
    }
  }, [])
  return isReading
}
