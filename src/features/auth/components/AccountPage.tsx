import type { ReactNode } from 'react'
import { HXAppBar } from '../../../design/views/HXAppBar'
import { useNavigation, usePageTitle } from '../../../navigation'
import styles from './AccountPage.module.css'

interface AccountPageProps {
  title: string
  /** For pages that say in their content what they are for. */
  hasAppBar?: boolean
  children: ReactNode
}

/** A page on which somebody changes something about their account: it fills a phone, and is a panel on wider windows. */
export function AccountPage({ title, hasAppBar = true, children }: AccountPageProps) {
  const navigate = useNavigation()
  usePageTitle(title)
  return (
    <div className={styles.area}>
      <main className={styles.page} aria-label={title}>
        {hasAppBar && <HXAppBar title={title} onBack={navigate.back} />}
        <div className={styles.body}>{children}</div>
      </main>
    </div>
  )
}
