import IconButton from '@mui/material/IconButton'
import { useEffect } from 'react'
import { CloseIcon } from '../../design/icons'
import { HXBottomSheet } from '../../design/sheets/HXBottomSheet'
import { useSheetPage } from '../../design/sheets/useSheetPage'
import { type ArgsOf, usePageTitle } from '../../navigation'
import { useAppDispatch, useAppStore } from '../../store/hooks'
import { GetAnnouncement } from '../announcements/announcementsOperations'
import { selectAnnouncement } from '../announcements/announcementsSelectors'
import styles from './CommentsSheet.module.css'
import type { CommentsRoute } from './commentsRoutes'
import { CommentsComponent } from './components/CommentsComponent'

export default function CommentsSheet({ announcementId }: ArgsOf<typeof CommentsRoute>) {
  usePageTitle('Comments')
  const sheet = useSheetPage()
  const dispatch = useAppDispatch()
  const { getState } = useAppStore()
  useEffect(() => {
    if (!selectAnnouncement(getState(), announcementId)) void dispatch(GetAnnouncement({ announcementId }))
  }, [dispatch, getState, announcementId])

  return (
    <HXBottomSheet
      {...sheet}
      full
      label="Comments"
      dragHandle={false}
      header={
        <header className={styles.header}>
          <h2 className={styles.title}>Comments</h2>
          <IconButton className={styles.close} aria-label="Close" onClick={sheet.onClose}>
            <CloseIcon />
          </IconButton>
        </header>
      }
    >
      <CommentsComponent announcementId={announcementId} />
    </HXBottomSheet>
  )
}
