import Modal from '@mui/material/Modal'
import { type ReactNode, type RefObject, useEffectEvent, useLayoutEffect, useRef } from 'react'
import { useLayer } from '../../navigation/layers'
import styles from './AnchoredLayer.module.css'
import type { Place } from './placement'

interface AnchoredProps {
  /** What it belongs to. */
  anchor: RefObject<HTMLElement | null>
  place: Place
  /** Of the box. It can use `--anchor-width`, and `--anchor-x`: the anchor's middle, from the box's left edge. */
  className?: string | undefined
  children: ReactNode
}

interface AnchoredLayerProps extends AnchoredProps {
  open: boolean
  /** A press beside it, Escape, or "back". */
  onClose: () => void
}

/** What opens at a button or field: menus and explanations. Holds the focus and gives it back when it closes. */
export function AnchoredLayer({ open, onClose, ...box }: AnchoredLayerProps) {
  useLayer(open, onClose)
  return (
    <Modal open={open} onClose={onClose} slotProps={{ backdrop: { invisible: true } }}>
      <div className={styles.area}>
        <AnchoredBox {...box} />
      </div>
    </Modal>
  )
}

function AnchoredBox({ anchor, place, className = '', children }: AnchoredProps) {
  const box = useRef<HTMLDivElement>(null)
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
  return (
    <div ref={box} className={`${styles.box} ${className}`}>
      {children}
    </div>
  )
}
