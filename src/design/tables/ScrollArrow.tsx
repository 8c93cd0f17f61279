import { useEffect, useState } from 'react'
import { ArrowDownIcon } from '../icons'
import styles from './ScrollArrow.module.css'

interface ScrollArrowProps {
  /** The element that scrolls, with the newest at its end. */
  scroller: HTMLElement | null
  /** Goes to the newest. */
  onPressed: () => void
}

/** The round button back to the newest message. Stands in a positioned box over the list. */
export function ScrollArrow({ scroller, onPressed }: ScrollArrowProps) {
  const [visible, setVisible] = useState(false)
  useEffect(() => {
    if (!scroller) return
    // A list that begins at its end counts from there, below zero.
    const isReversed = getComputedStyle(scroller).flexDirection === 'column-reverse'
    const look = () => {
      const { scrollTop, scrollHeight, clientHeight } = scroller
      setVisible((isReversed ? 0 : scrollHeight - clientHeight) - scrollTop > 250)
    }
    look()
    scroller.addEventListener('scroll', look, { passive: true })
    return () => scroller.removeEventListener('scroll', look)
  }, [scroller])
  return (
    <button
      type="button"
      className={visible ? styles.arrow : styles.hidden}
      onClick={onPressed}
      aria-label="To the newest message"
    >
      <ArrowDownIcon />
    </button>
  )
}
