import { HXBottomSheet } from '../../design/sheets/HXBottomSheet'
import { SheetHeader } from '../../design/sheets/SheetHeader'
import { useSheetPage } from '../../design/sheets/useSheetPage'
import { type ArgsOf, usePageTitle } from '../../navigation'
import { useAppSelector } from '../../store/hooks'
import { useLoaded } from '../../store/useLoaded'
import { GetAnnouncement } from '../announcements/announcementsOperations'
import { selectAnnouncement } from '../announcements/announcementsSelectors'
import type { CommentsRoute } from './commentsRoutes'
import { Comments } from './components/Comments'

export default function CommentsSheet({ announcementId }: ArgsOf<typeof CommentsRoute>) {
  usePageTitle('Comments')
  const sheet = useSheetPage()
  const isKnown = useAppSelector((state) => selectAnnouncement(state, announcementId) !== undefined)
  useLoaded(GetAnnouncement, !isKnown && { announcementId })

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
