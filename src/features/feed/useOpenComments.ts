import { useEffect, useEffectEvent } from 'react'
import { useNavigation } from '../../navigation'
import { CommentsRoute } from '../comments/commentsRoutes'

/** Opens the comments of a post as soon as that is known, for somebody who comes for one of them. */
export function useOpenComments(announcementId: number | undefined) {
  const navigate = useNavigation()
  const open = useEffectEvent((id: number) => void navigate.push(CommentsRoute, { announcementId: id }))
  useEffect(() => {
    if (announcementId !== undefined) open(announcementId)
  }, [announcementId])
}
