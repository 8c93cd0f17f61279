import { useEffect, useEffectEvent } from 'react'
import { HXBottomSheet } from '../../design/sheets/HXBottomSheet'
import { SheetHeader } from '../../design/sheets/SheetHeader'
import { useSheetPage } from '../../design/sheets/useSheetPage'
import { showToast } from '../../design/toasts/toast'
import { isGone } from '../../lib/failure'
import { type ArgsOf, usePageTitle } from '../../navigation'
import { useAppSelector, useFailure } from '../../store/hooks'
import { useLoaded } from '../../store/useLoaded'
import { GetAnnouncement } from '../announcements/announcementsOperations'
import { selectAnnouncement } from '../announcements/announcementsSelectors'
import { GetComments } from './commentsOperations'
import type { CommentsRoute } from './commentsRoutes'
import { Comments } from './components/Comments'

export default function CommentsSheet({ announcementId }: ArgsOf<typeof CommentsRoute>) {
  usePageTitle('Comments')
  const sheet = useSheetPage()
  const isKnown = useAppSelector((state) => selectAnnouncement(state, announcementId) !== undefined)
  useLoaded(GetAnnouncement, !isKnown && { announcementId })
  const failure = useFailure(
    GetAnnouncement.pendingId({ announcementId }),
    GetComments.pendingId({ announcementId }),
  )
  // There is nothing to read or to write any more.
  const leave = useEffectEvent((reason: string) => {
    showToast(reason)
    sheet.onClose()
  })
  useEffect(() => {
    if (failure && isGone(failure)) leave(failure.message)
  }, [failure])

  return (
    <HXBottomSheet
      {...sheet}
      size="full"
      label="Comments"
      dragHandle={false}
      header={<SheetHeader title="Comments" onClose={sheet.onClose} />}
    >
      <Comments announcementId={announcementId} />
    </HXBottomSheet>
  )
}
