import { useEffect, useState } from 'react'
import { LoadingPage } from '../../design/views/LoadingPage'
import { type ArgsOf, usePageTitle } from '../../navigation'
import { useAppDispatch, useAppSelector } from '../../store/hooks'
import { useLoaded } from '../../store/useLoaded'
import { type AnnouncementInfo, newPost, type PlainDataInfo } from './announcement'
import { editPost, GetAnnouncement } from './announcementsOperations'
import type { PostAnnouncementRoute } from './announcementsRoutes'
import { selectAnnouncement } from './announcementsSelectors'
import { CreateAnnouncementForm } from './components/CreateAnnouncementForm'

/** Where a post with a title, a text and pictures is written, or changed. */
export default function PostAnnouncementPage({ announcementId }: ArgsOf<typeof PostAnnouncementRoute>) {
  usePageTitle(announcementId === undefined ? 'New Post' : 'Edit Post')
  return announcementId === undefined ? (
    <CreateAnnouncementForm start={newPost} />
  ) : (
    <EditedPost announcementId={announcementId} />
  )
}

/** The form of a post that is there already; one that isn't loaded yet comes first. */
function EditedPost({ announcementId }: { announcementId: number }) {
  const dispatch = useAppDispatch()
  const isKnown = useAppSelector((state) => selectAnnouncement(state, announcementId) !== undefined)
  const [start, setStart] = useState<AnnouncementInfo<PlainDataInfo>>()
  const { failure, reload } = useLoaded(GetAnnouncement, !isKnown && !start && { announcementId })
  // biome-ignore lint/correctness/useExhaustiveDependencies: what is being written stays, whatever becomes of the post
  useEffect(() => {
    if (!start) setStart(dispatch(editPost(announcementId)))
  }, [isKnown])

  if (start) return <CreateAnnouncementForm start={start} />
  return <LoadingPage title="Edit Post" failure={failure} onRetry={reload} />
}
