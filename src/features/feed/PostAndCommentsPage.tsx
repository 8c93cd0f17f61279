import { HXAppBar } from '../../design/views/HXAppBar'
import { HXFailedState } from '../../design/views/HXFailedState'
import { HXLoadingIndicator } from '../../design/views/HXLoadingIndicator'
import { Page, PageBody } from '../../design/views/Page'
import { isGone } from '../../lib/failure'
import { type ArgsOf, useNavigation, usePageTitle } from '../../navigation'
import { useAppSelector, usePending } from '../../store/hooks'
import { type Loaded, useLoaded } from '../../store/useLoaded'
import type { Announcement } from '../announcements/announcement'
import { GetAnnouncement } from '../announcements/announcementsOperations'
import { selectAnnouncement } from '../announcements/announcementsSelectors'
import { GetComments } from '../comments/commentsOperations'
import { usePeople } from '../users/usePeople'
import { ListUsers } from '../users/usersOperations'
import { PostNotFound } from './components/PostNotFound'
import { PostView } from './components/PostView'
import type { PostAndCommentsRoute } from './feedRoutes'
import styles from './PostAndCommentsPage.module.css'
import { useOpenComments } from './useOpenComments'

const titles = { plain: 'Post', video: 'Video', workout: 'Workout' } as const

/** One post by itself, with its comments if it is opened for one of them. */
export default function PostAndCommentsPage(props: ArgsOf<typeof PostAndCommentsRoute>) {
  const { announcementId, commentId } = props
  const navigate = useNavigation()
  const post = useAppSelector((state) => selectAnnouncement(state, announcementId))
  const title = post ? titles[post.data.type] : ''
  usePageTitle(title || 'Post')
  const loaded = useLoaded(GetAnnouncement, { announcementId })
  useLoaded(GetComments, post !== undefined && { announcementId })
  useOpenComments(commentId === undefined ? undefined : post?.id)
  return (
    <Page width="640px">
      <HXAppBar title={title} centered onBack={navigate.back} />
      <PageBody>
        <Body post={post} {...loaded} />
      </PageBody>
    </Page>
  )
}

function Body({ post, failure, reload }: { post: Announcement | undefined } & Loaded) {
  const userIds = post ? [post.uid] : []
  const [owner] = usePeople(userIds)
  const isLoading = usePending(
    GetAnnouncement.pendingId({ announcementId: post?.id }),
    ListUsers.pendingId({ userIds }),
  )
  if (post && owner) return <PostView post={post} />
  // A post goes with its author.
  const isMissing = isGone(failure) || (post && !isLoading && !failure)
  if (isMissing) return <PostNotFound />
  if (failure) return <HXFailedState message={failure.message} onRetry={reload} />
  return (
    <div className={styles.middle}>
      <HXLoadingIndicator />
    </div>
  )
}
