import { useEffect } from 'react'
import { HXFailedState } from '../../design/views/HXFailedState'
import { HXLoadingIndicator } from '../../design/views/HXLoadingIndicator'
import { StandIn } from '../../design/views/StandIn'
import { type ArgsOf, useNavigation, usePageTitle } from '../../navigation'
import { useAppSelector, useAppServices } from '../../store/hooks'
import { useLoaded } from '../../store/useLoaded'
import { editVideo, isVideo, newVideoPost } from '../announcements/announcement'
import { GetAnnouncement } from '../announcements/announcementsOperations'
import { selectAnnouncement } from '../announcements/announcementsSelectors'
import { useObjectUrl } from '../files/useObjectUrl'
import { VideoEditor } from './components/VideoEditor'
import { VideoPlayer } from './components/VideoPlayer'
import styles from './VideoPreviewPage.module.css'
import type { VideoPreviewRoute } from './videosRoutes'

/** A video as large as the screen: to be watched, posted or changed. */
export default function VideoPreviewPage(props: ArgsOf<typeof VideoPreviewRoute>) {
  const { file, announcementId = 0, isEdit = false } = props
  usePageTitle('Video')
  const { screenTurning } = useAppServices()
  useEffect(() => {
    screenTurning.hold('any')
    return () => screenTurning.hold('usual')
  }, [screenTurning])
  return (
    <main className={styles.page}>
      {file ? <NewVideo file={file} /> : <PostedVideo announcementId={announcementId} isEdit={isEdit} />}
    </main>
  )
}

function NewVideo({ file }: { file: File }) {
  const source = useObjectUrl(file)
  return source && <VideoEditor source={source} file={file} start={newVideoPost} />
}

interface PostedVideoProps {
  announcementId: number
  isEdit: boolean
}

function PostedVideo({ announcementId, isEdit }: PostedVideoProps) {
  const navigate = useNavigation()
  const post = useAppSelector((state) => selectAnnouncement(state, announcementId))
  const isKnown = post !== undefined
  const { failure, reload } = useLoaded(GetAnnouncement, !isKnown && { announcementId })

  if (!isVideo(post)) {
    return (
      <StandIn>
        <div className={styles.middle}>
          {failure || isKnown ? (
            <HXFailedState message={failure?.message ?? 'This post has no video'} onRetry={reload} />
          ) : (
            <HXLoadingIndicator />
          )}
        </div>
      </StandIn>
    )
  }
  const { video, thumbnail, isMuted } = post.data
  return isEdit ? (
    <VideoEditor source={video} poster={thumbnail} start={editVideo(post)} />
  ) : (
    <VideoPlayer source={video} poster={thumbnail} isMuted={isMuted} onClose={navigate.back} />
  )
}
