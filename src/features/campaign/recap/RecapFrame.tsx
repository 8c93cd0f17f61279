import type { SvgIconComponent } from '@mui/icons-material'
import { type ReactNode, useEffect, useRef, useState } from 'react'
import { PlainButton } from '../../../design/buttons/PlainButton'
import { ArrowDownIcon, CloseIcon } from '../../../design/icons'
import logo from '../../../design/pictures/logo.svg'
import logoWhite from '../../../design/pictures/logoWhite.svg'
import styles from './RecapFrame.module.css'

interface RecapFrameProps {
  title: string
  icon: SvgIconComponent
  look: 'grey' | 'orange' | 'primary' | 'white'
  /** On the last page: the others lead on to the next. */
  onClose?: () => void
  children: ReactNode
}

/** A page of the recap. What it shows comes into being, and is loaded, when it first comes into sight. */
export function RecapFrame(props: RecapFrameProps) {
  const { title, icon: Icon, look, onClose, children } = props
  const page = useRef<HTMLElement>(null)
  const [isSeen, setSeen] = useState(false)
  useEffect(() => {
    if (!page.current) return
    const observer = new IntersectionObserver(
      (entries) => {
        if (!entries.some(({ isIntersecting }) => isIntersecting)) return
        setSeen(true)
        observer.disconnect()
      },
      { threshold: 0.2 },
    )
    observer.observe(page.current)
    return () => observer.disconnect()
  }, [])
  const isColored = look === 'orange' || look === 'primary'
  return (
    <section ref={page} className={`${styles.page} ${styles[look]}`} aria-label={title}>
      <div className={styles.column}>
        <header className={styles.header}>
          <Icon className={styles.icon} />
          <img className={styles.logo} src={isColored ? logoWhite : logo} alt="Halvex" height={48} />
        </header>
        <div className={styles.section}>{isSeen && children}</div>
        {onClose ? (
          <PlainButton className={styles.foot} onClick={onClose}>
            Close <CloseIcon />
          </PlainButton>
        ) : (
          <p className={styles.foot}>
            Scroll <ArrowDownIcon className={styles.arrow} />
          </p>
        )}
      </div>
    </section>
  )
}
