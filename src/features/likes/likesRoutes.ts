import { noTransition, route } from '../../navigation'
import type { LikeType } from './like'

interface LikesArgs {
  readonly type: LikeType
  /** Of the post, comment or message. */
  readonly id: number
  /** Its author. */
  readonly uid: number
}

/** A sheet with those who like something. */
export const LikesRoute = route<LikesArgs>('LikesRoute', {
  transition: noTransition,
  opaque: false,
})
