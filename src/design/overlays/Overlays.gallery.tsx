/*
 * Sample page for explanation buttons, tooltips that introduce a feature, and dashboard sections.
 * The explanation buttons keep their own open state, while the page decides which tooltip is
 * mounted. Pressing a sample button stores an alignment, which mounts the matching tooltip at that
 * button; closing it clears the alignment again.
 */
import { useRef, useState } from 'react'
import { HXButton } from '../buttons/HXButton'
import { Sample } from '../gallery/Sample'
import { HXPlainSection } from '../views/HXPlainSection'
import { HXSection } from '../views/HXSection'
import { HXOverlayButton } from './HXOverlayButton'
import { type HXTooltipAlignment, HXTooltipOverlay } from './HXTooltipOverlay'

/**
 * Lets the samples show a pressable title and button without any effect.
 */
const nothing = () => {}
/**
 * The blank line ends the paragraph, so that Markdown makes a list of what follows.
 */
const explanation = 'How often they **came** to practice in the past month.\n\n- Illness counts as absence.'
const details = <HXButton type="outline" label="Details" height={48} onPressed={nothing} />

export default function Overlays() {
  // Holds one alignment or undefined, so at most one of the two tooltips is mounted.
  const [tooltip, setTooltip] = useState<HXTooltipAlignment>()
  // Both refs sit on spans around the buttons, and the tooltips take their place from the spans'
  // rectangles.
  const menu = useRef<HTMLElement>(null)
  const chat = useRef<HTMLElement>(null)
  // After a press on its close button the tooltip fades first and calls this at the end, so
  // unmounting it here doesn't cut the fade short.
  const close = () => setTooltip(undefined)
  return (
    <>
      <Sample name="Explanations: a bubble on wide windows, a sheet on others">
        <HXOverlayButton title="Attendance" text={explanation} alignLeft />
        <HXOverlayButton title="Benchmarks" text={explanation} iconSize={20} />
      </Sample>
      <Sample name="Introductions">
        <span ref={menu}>
          <HXButton
            type="tertiary"
            label="Team menu"
            expand={false}
            onPressed={() => setTooltip('topLeft')}
          />
        </span>
        <span ref={chat}>
          <HXButton type="tertiary" label="Chat" expand={false} onPressed={() => setTooltip('bottomRight')} />
        </span>
        {tooltip === 'topLeft' && (
          <HXTooltipOverlay
            title="Quick Team Access"
            text="Tap here to see your roster, videos, lineups and more!"
            alignment="topLeft"
            anchor={menu}
            onClose={close}
          />
        )}
        {tooltip === 'bottomRight' && (
          <HXTooltipOverlay
            title="New Chat Features are Here!"
            text="Create multiple group chats to manage team conversations all in one place!"
            alignment="bottomRight"
            anchor={chat}
            onClose={close}
          />
        )}
      </Sample>
      <Sample name="Parts of a dashboard">
        <div style={{ display: 'grid', gap: 16, width: '100%' }}>
          <HXSection title="Attendance" explanation={explanation} onTap={nothing}>
            92 % in the past month
          </HXSection>
          <HXPlainSection title="Last workouts" trailing={details}>
            Details stand beside the title, or below on narrow windows.
          </HXPlainSection>
          <HXSection title="To the edges" explanation={explanation} flush>
            <div style={{ height: 48, background: 'var(--hx-palette-primary-100)' }} />
          </HXSection>
        </div>
      </Sample>
    </>
  )
}
