import { useState } from 'react'
import { useLastShown } from '../../../design/useLastShown'
import { HXLoadingState } from '../../../design/views/HXLoadingState'
import { useWindowSize } from '../../../design/windowSize'
import { useNavigation } from '../../../navigation'
import { useAppSelector } from '../../../store/hooks'
import { useLoaded } from '../../../store/useLoaded'
import type { Announcement, AnnouncementDataVideo } from '../../announcements/announcement'
import { ListAnnouncements } from '../../announcements/announcementsOperations'
import { selectVideos } from '../../announcements/announcementsSelectors'
import { PostAndCommentsRoute } from '../../feed/feedRoutes'
import { selectGroupId } from '../../groups/groupsSelectors'
import { selectFeedSubmissions } from '../../outbox/outboxSelectors'
import { ProfileEmptyState } from '../../users/components/ProfileEmptyState'
import { CreateVideoPopup } from '../../videos/components/CreateVideoPopup'
import { ViewVideoDialog } from '../../videos/components/ViewVideoDialog'
import { ProfileRoute } from '../profileRoutes'
import styles from './ProfileRecentVideos.module.css'
import { ProfileVideoCard } from './ProfileVideoCard'

const shownVideos = 4

type VideoPost = Announcement & { readonly data: AnnouncementDataVideo }
const isVideo = (post: Announcement): post is VideoPost => post.data.type === 'video'

/** The newest videos in which somebody is tagged. */
export function ProfileRecentVideos({ userId }: { userId: number }) {
  const groupId = useAppSelector(selectGroupId)
  const list = { groupId, taggedInUid: userId }
  const posts = useAppSelector((state) => selectVideos(state, list))
  const isPosting = useAppSelector((state) =>
    selectFeedSubmissions(state).some(({ parent }) => parent === 'announcement'),
  )
  const hasTeam = useAppSelector(({ groups }) => groups.selectedGroup !== undefined)
  const { failure, reload } = useLoaded(ListAnnouncements, hasTeam && { ...list, refresh: true })
  if (!posts)
    return (
      <div className={styles.middle}>
        <HXLoadingState failure={failure} onRetry={reload} />
      </div>
    )
  const videos = posts.filter(isVideo).slice(0, shownVideos)
  if (videos.length > 0) return <Videos videos={videos} />
  // A video that is on its way may be one of this member.
  if (isPosting) return null
  return <ProfileEmptyState userId={userId} component="recentVideos" className={styles.empty} />
}

/** On a phone a video opens with its comments; where there is room, beside the others. */
function Videos({ videos }: { videos: readonly VideoPost[] }) {
  const navigate = useNavigation()
  const isWide = useWindowSize().isBiggerThanMedium
  const [watched, setWatched] = useState<number>()
  const [edited, setEdited] = useState<number>()
  const index = videos.findIndex(({ id }) => id === watched)
  const shown = useLastShown(videos[index])
  const step = (by: 1 | -1) => setWatched(videos[index + by]?.id)
  return (
    <div className={styles.videos}>
      {videos.map((post) => (
        <ProfileVideoCard
          key={post.id}
          post={post}
          thumbnail={post.data.thumbnail}
          onTap={() =>
            isWide
              ? setWatched(post.id)
              : void navigate.push(PostAndCommentsRoute, { announcementId: post.id })
          }
        />
      ))}
      {shown && (
        <ViewVideoDialog
          open={videos[index] !== undefined}
          post={shown}
          onNext={() => step(1)}
          onPrevious={() => step(-1)}
          onEdit={() => {
            setWatched(undefined)
            setEdited(shown.id)
          }}
          onProfileTap={(userId) => void navigate.push(ProfileRoute, { userId })}
          onClose={() => setWatched(undefined)}
        />
      )}
      <CreateVideoPopup announcementId={edited} onClose={() => setEdited(undefined)} />
    </div>
  )
}
