import type { ReactNode } from 'react'
import { HXAppBar } from '../../../design/views/HXAppBar'
import { Page, PageBody } from '../../../design/views/Page'
import { useNavigation, usePageTitle } from '../../../navigation'
import { useCloseWhenOut } from '../useCloseWhenOut'
import styles from './ChatFrame.module.css'

interface ChatFrameProps {
  title: string
  /** The chat that it is about, without which there is nothing to see. */
  chatId?: number | undefined
  /** Buttons at the end of the bar. */
  actions?: ReactNode
  /** Stands below what scrolls. */
  footer?: ReactNode
  /** The content scrolls by itself, like a long list does. */
  bodyScrolls?: boolean
  children: ReactNode
}

/** A page about a chat: as wide as a phone's, in the middle of wider windows. */
export function ChatFrame({ title, chatId, actions, footer, bodyScrolls, children }: ChatFrameProps) {
  usePageTitle(title)
  useCloseWhenOut(chatId)
  const navigate = useNavigation()
  return (
    <Page width="632px">
      <HXAppBar title={title} centered onBack={navigate.back} actions={actions} />
      {bodyScrolls ? (
        <main className={styles.body}>{children}</main>
      ) : (
        <PageBody>
          <div className={styles.content}>{children}</div>
        </PageBody>
      )}
      {footer && <footer className={styles.footer}>{footer}</footer>}
    </Page>
  )
}
