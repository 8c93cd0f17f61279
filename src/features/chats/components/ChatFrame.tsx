import type { ReactNode } from 'react'
import { HXAppBar } from '../../../design/views/HXAppBar'
import { useNavigation, usePageTitle } from '../../../navigation'
import styles from './ChatFrame.module.css'

interface ChatFrameProps {
  title: string
  /** Buttons at the end of the bar. */
  actions?: ReactNode
  /** Stands below what scrolls. */
  footer?: ReactNode
  /** The content scrolls by itself, like a long list does. */
  bodyScrolls?: boolean
  children: ReactNode
}

/** A page about a chat: as wide as a phone's, in the middle of wider windows. */
export function ChatFrame({ title, actions, footer, bodyScrolls, children }: ChatFrameProps) {
  usePageTitle(title)
  const navigate = useNavigation()
  return (
    <div className={styles.page}>
      <HXAppBar title={title} centered onBack={navigate.back} actions={actions} />
      <main className={bodyScrolls ? styles.filledBody : styles.body}>
        {bodyScrolls ? children : <div className={styles.content}>{children}</div>}
      </main>
      {footer && <footer className={styles.footer}>{footer}</footer>}
    </div>
  )
}
