import type { ReactNode } from 'react'
import { HXBackButton } from '../../../design/buttons/HXBackButton'
import { useNavigation, usePage } from '../../../navigation'
import styles from './WideHeader.module.css'

interface WideHeaderProps {
  title: string
  className?: string | undefined
  /** Buttons at the end. */
  children: ReactNode
}

/** Stays on top of an event's pages on wide windows. */
export function WideHeader({ title, className = '', children }: WideHeaderProps) {
  const { back } = useNavigation()
  const { canClose } = usePage()
  return (
    <header className={`${styles.header} ${className}`}>
      {canClose && <HXBackButton onPressed={back} />}
      <div className={styles.row}>
        <h1 className={styles.title}>{title}</h1>
        {children}
      </div>
    </header>
  )
}
