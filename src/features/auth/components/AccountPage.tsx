import IconButton from '@mui/material/IconButton'
import type { ReactNode } from 'react'
import { BackIcon } from '../../../design/icons'
import { HXAppBar } from '../../../design/views/HXAppBar'
import { useNavigation, usePageTitle } from '../../../navigation'
import styles from './AccountPage.module.css'

interface AccountPageProps {
  readonly title: string
  /** For pages that say in their content what they are for. */
  readonly hasAppBar?: boolean
  readonly children: ReactNode
}

/** A page on which somebody changes something about their account: it fills a phone, and is a panel on wider windows. */
export function AccountPage({ title, hasAppBar = true, children }: AccountPageProps) {
  const { back: goBack } = useNavigation()
  usePageTitle(title)
  const back = (
    <IconButton onClick={goBack} aria-label="Back">
      <BackIcon />
    </IconButton>
  )
  return (
    <div className={styles.area}>
      <main className={styles.page} aria-label={title}>
        {hasAppBar && <HXAppBar title={title} leading={back} />}
        <div className={styles.body}>{children}</div>
      </main>
    </div>
  )
}
