import { useEffect, useEffectEvent } from 'react'
import { useNavigation } from '../../navigation'
import { CommentsRoute } from '../comments/commentsRoutes'

/** Whoever comes for a comment gets to see it as soon as the post is known. */
export function useCommentsOf(announcementId: number | undefined) {
  const navigate = useNavigation()
  const open = useEffectEvent((id: number) => void navigate.push(CommentsRoute, { announcementId: id }))
  useEffect(() => {
    if (announcementId !== undefined) open(announcementId)
  }, [announcementId])
}
