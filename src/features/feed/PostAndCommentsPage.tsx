import { useEffect, useEffectEvent } from 'react'
import { HXAppBar } from '../../design/views/HXAppBar'
import { HXFailedState } from '../../design/views/HXFailedState'
import { HXLoadingIndicator } from '../../design/views/HXLoadingIndicator'
import { Page, PageBody } from '../../design/views/Page'
import { isGone } from '../../lib/failure'
import { type ArgsOf, useNavigation, usePageTitle } from '../../navigation'
import { useAppDispatch, useAppSelector, useAppStore, useFailure, usePending } from '../../store/hooks'
import type { Announcement } from '../announcements/announcement'
import { GetAnnouncement } from '../announcements/announcementsOperations'
import { selectAnnouncement } from '../announcements/announcementsSelectors'
import { GetComments } from '../comments/commentsOperations'
import { CommentsRoute } from '../comments/commentsRoutes'
import { usePeople } from '../users/usePeople'
import { ListUsers } from '../users/usersOperations'
import { PostNotFound } from './components/PostNotFound'
import { PostView } from './components/PostView'
import type { PostAndCommentsRoute } from './feedRoutes'
import styles from './PostAndCommentsPage.module.css'

const titles = { plain: 'Post', video: 'Video', workout: 'Workout' } as const

/** One post by itself, with its comments if it is opened for one of them. */
export default function PostAndCommentsPage(props: ArgsOf<typeof PostAndCommentsRoute>) {
  const { announcementId, commentId } = props
  const navigate = useNavigation()
  const post = useAppSelector((state) => selectAnnouncement(state, announcementId))
  const title = post ? titles[post.data.type] : ''
  usePageTitle(title || 'Post')
  const load = useLoad(announcementId, commentId !== undefined)
  return (
    <Page width="640px">
      <HXAppBar title={title} centered onBack={navigate.back} />
      <PageBody>
        <Body post={post} onRetry={load} />
      </PageBody>
    </Page>
  )
}

/** Loads what the page lacks, then opens the comments if it is for one of them. */
function useLoad(announcementId: number, hasComment: boolean) {
  const dispatch = useAppDispatch()
  const navigate = useNavigation()
  const { getState } = useAppStore()

  async function load() {
    const known = selectAnnouncement(getState(), announcementId)
    const result = known ? undefined : await dispatch(GetAnnouncement({ announcementId }))
    const post = known ?? (result && GetAnnouncement.fulfilled.match(result) ? result.payload : undefined)
    if (!post) return
    if (hasComment) void navigate.push(CommentsRoute, { announcementId })
    else void dispatch(GetComments({ announcementId }))
  }
  const start = useEffectEvent(load)
  useEffect(() => void start(), [])
  return load
}

interface BodyProps {
  post: Announcement | undefined
  onRetry: () => Promise<void>
}

function Body({ post, onRetry }: BodyProps) {
  const userIds = post ? [post.uid] : []
  const [owner] = usePeople(userIds)
  const isLoading = usePending(GetAnnouncement, ListUsers.pendingId({ userIds }))
  const failure = useFailure(GetAnnouncement)
  if (post && owner) return <PostView post={post} />
  const isMissing = post ? !isLoading : isGone(failure)
  if (isMissing) return <PostNotFound />
  if (failure) return <HXFailedState message={failure.message} onRetry={() => void onRetry()} />
  return (
    <div className={styles.middle}>
      <HXLoadingIndicator />
    </div>
  )
}
