import { useEffect, useState } from 'react'
import { HXAppBar } from '../../design/views/HXAppBar'
import { HXFailedState } from '../../design/views/HXFailedState'
import { HXLoadingIndicator } from '../../design/views/HXLoadingIndicator'
import { Page } from '../../design/views/Page'
import { type ArgsOf, useNavigation, usePageTitle } from '../../navigation'
import { useAppDispatch, useAppSelector, useFailure } from '../../store/hooks'
import { type AnnouncementInfo, newPost, type PlainDataInfo } from './announcement'
import { editPost, GetAnnouncement } from './announcementsOperations'
import type { PostAnnouncementRoute } from './announcementsRoutes'
import { selectAnnouncement } from './announcementsSelectors'
import { CreateAnnouncementForm } from './components/CreateAnnouncementForm'
import styles from './PostAnnouncementPage.module.css'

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
  const navigate = useNavigation()
  const isKnown = useAppSelector((state) => selectAnnouncement(state, announcementId) !== undefined)
  const failure = useFailure(GetAnnouncement)
  const [start, setStart] = useState<AnnouncementInfo<PlainDataInfo>>()

  const load = () => void dispatch(GetAnnouncement({ announcementId }))
  // biome-ignore lint/correctness/useExhaustiveDependencies: what is being written stays, whatever becomes of the post
  useEffect(() => {
    if (start) return
    const info = dispatch(editPost(announcementId))
    if (info) setStart(info)
    else load()
  }, [isKnown])

  if (start) return <CreateAnnouncementForm start={start} />
  return (
    <Page>
      <HXAppBar title="Edit Post" centered onBack={navigate.back} />
      <div className={styles.middle}>
        {failure ? <HXFailedState message={failure.message} onRetry={load} /> : <HXLoadingIndicator />}
      </div>
    </Page>
  )
}
