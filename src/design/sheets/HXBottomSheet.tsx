import SwipeableDrawer from '@mui/material/SwipeableDrawer'
import { type ReactNode, useId } from 'react'
import { useLayer, usePageContainer } from '../../navigation'
import { present } from '../present'
import styles from './HXBottomSheet.module.css'

interface SheetLook {
  /** Shown on top, unless `label` names the sheet for screen readers alone. */
  readonly title?: string
  readonly label?: string
  /** As tall as its content, as the screen, or as a keyboard, with the form in plain sight above. */
  readonly size?: 'content' | 'full' | 'editor'
  /** The panel that it stands in, from left to right in pixels; otherwise in the middle of the window. */
  readonly panel?: { readonly left: number; readonly width: number } | undefined
  /** The small bar that says "pull me down"; a press on it closes the sheet too. */
  readonly dragHandle?: boolean
  /** Comes and goes at once, where another sheet has stood or will. */
  readonly isStill?: boolean
  /** Of the two upper corners, in pixels. */
  readonly topRadius?: 12 | 16 | 28
  /** Stays on top while the content scrolls. */
  readonly header?: ReactNode
}

const classes = { content: styles.sheet, full: styles.fullSheet, editor: styles.editorSheet }

interface HXBottomSheetProps extends SheetLook {
  open: boolean
  onClose: () => void
  onGone?: () => void
  children: ReactNode
}

/** A sheet that comes up from below; it is pulled down, or closed with Escape, "back" or a press beside it. */
export function HXBottomSheet({ open, onClose, onGone, children, ...look }: HXBottomSheetProps) {
  const { title, label, size = 'content', dragHandle = true, topRadius = 16, header, panel, isStill } = look
  const titleId = useId()
  const container = usePageContainer()
  useLayer(open, onClose)
  return (
    <SwipeableDrawer
      anchor="bottom"
      container={container}
      open={open}
      onOpen={() => {}}
      onClose={() => onClose()}
      transitionDuration={isStill ? 0 : undefined}
      disableSwipeToOpen
      disableDiscovery
      ModalProps={{ keepMounted: false }}
      slotProps={{
        paper: {
          className: `${classes[size]} ${panel ? styles.inPanel : ''}`,
          style: {
            borderRadius: panel ? topRadius : `${topRadius}px ${topRadius}px 0 0`,
            ...(panel && { marginLeft: panel.left, width: panel.width }),
          },
          'aria-labelledby': title ? titleId : undefined,
          'aria-label': title ? undefined : label,
        },
        backdrop: { invisible: size === 'editor' },
        // Also one that is drawn only when it is wanted comes up from below.
        transition: { appear: true, onExited: onGone },
      }}
    >
      {dragHandle && <button type="button" className={styles.handle} onClick={onClose} aria-label="Close" />}
      {title && (
        <h2 id={titleId} className={styles.title}>
          {title}
        </h2>
      )}
      {header}
      <div className={styles.content}>{children}</div>
    </SwipeableDrawer>
  )
}

/** Shows a sheet from anywhere; `draw` gets what closes it. Returns what it was closed with, or null. */
export const showHXBottomSheet = <T,>(
  look: SheetLook,
  draw: (close: (result?: T) => void) => ReactNode,
): Promise<T | null> =>
  present<T>(({ open, onClose, onGone }) => (
    <HXBottomSheet {...look} open={open} onClose={() => onClose()} onGone={onGone}>
      {draw(onClose)}
    </HXBottomSheet>
  ))
