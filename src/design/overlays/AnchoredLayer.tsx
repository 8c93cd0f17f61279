import Modal from '@mui/material/Modal'
import {
  type ComponentPropsWithRef,
  type KeyboardEventHandler,
  type ReactNode,
  type RefObject,
  useEffectEvent,
  useImperativeHandle,
  useLayoutEffect,
  useRef,
} from 'react'
import { useLayer, usePageContainer } from '../../navigation'
import styles from './AnchoredLayer.module.css'
import type { Place } from './placement'

interface AnchoredLayerProps {
  open: boolean
  /** A press beside it, Escape, or "back". */
  onClose: () => void
  /** The button or field at which the layer opens. */
  anchor: RefObject<HTMLElement | null>
  place: Place
  /** Makes it a dialog of this name for screen readers. */
  label?: string
  /** Of the box. It can use `--anchor-width`, and `--anchor-x`: the anchor's middle, from the box's left edge. */
  className?: string | undefined
  onKeyDown?: KeyboardEventHandler<HTMLElement>
  children: ReactNode
}

/** A menu or explanation at a button or field. Holds the focus and gives it back when it closes. */
export function AnchoredLayer({ open, onClose, label, ...box }: AnchoredLayerProps) {
  useLayer(open, onClose)
  return (
    <Modal
      container={usePageContainer()}
      open={open}
      onClose={() => onClose()}
      slotProps={{ backdrop: { invisible: true } }}
    >
      <AnchoredBox role={label && 'dialog'} aria-label={label} {...box} />
    </Modal>
  )
}

interface AnchoredBoxProps extends ComponentPropsWithRef<'div'> {
  anchor: RefObject<HTMLElement | null>
  place: Place
}

function AnchoredBox({ anchor, place, className = '', ref, ...div }: AnchoredBoxProps) {
  const box = useRef<HTMLDivElement>(null)
  useImperativeHandle(ref, () => box.current as HTMLDivElement)
  const settle = useEffectEvent(() => {
    if (!box.current || !anchor.current) return
    const { style } = box.current
    const at = anchor.current.getBoundingClientRect()
    style.setProperty('--anchor-width', `${at.width}px`)
    const size = { width: box.current.offsetWidth, height: box.current.offsetHeight }
    const { left, top } = place(at, size, { width: window.innerWidth, height: window.innerHeight })
    style.setProperty('--anchor-x', `${at.left + at.width / 2 - left}px`)
    style.left = `${left}px`
    style.top = `${top}px`
  })
  useLayoutEffect(() => {
    if (!box.current) return
    settle()
    // A search makes it shorter, a phone's keyboard the window.
    const observer = new ResizeObserver(() => settle())
    observer.observe(box.current)
    observer.observe(document.documentElement)
    return () => observer.disconnect()
  }, [])
  return <div {...div} ref={box} className={`${styles.box} ${className}`} />
}
