import { useLayoutEffect, useRef } from 'react'
import styles from './FittingText.module.css'

interface FittingTextProps {
  text: string
  /** The smallest size of its letters: in pixels, for readers who haven't enlarged their texts. */
  least: number
  className?: string | undefined
}

/** One line whose letters shrink as far as they may to show all of it; only then it is cut. */
export function FittingText({ text, least, className = '' }: FittingTextProps) {
  const line = useRef<HTMLSpanElement>(null)
  // biome-ignore lint/correctness/useExhaustiveDependencies: another text has another length
  useLayoutEffect(() => {
    const element = line.current
    if (!element) return
    const settle = () => {
      element.style.fontSize = ''
      const { clientWidth, scrollWidth } = element
      if (scrollWidth <= clientWidth) return
      const size = Number.parseFloat(getComputedStyle(element).fontSize)
      const fitting = Math.floor((size * clientWidth) / scrollWidth)
      element.style.fontSize = `max(${least / 16}rem, ${fitting}px)`
    }
    // Told at once, too, when the page has been laid out. What stands beside it may come later, as the letters' own
    // font does.
    const neighbours = new ResizeObserver(settle)
    neighbours.observe(element)
    window.addEventListener('resize', settle)
    return () => {
      neighbours.disconnect()
      window.removeEventListener('resize', settle)
    }
  }, [text, least])
  return (
    <span ref={line} className={`${styles.line} ${className}`}>
      {text}
    </span>
  )
}
