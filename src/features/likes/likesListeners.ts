import type { Listeners } from '../../store/listeners'
import type { LikeType } from './like'
import { LikeAction } from './likesOperations'

const events: Readonly<Record<LikeType, { readonly like: string; readonly unlike: string }>> = {
  announcement: { like: 'create_announcement_like', unlike: 'delete_announcement_like' },
  comment: { like: 'comment_like', unlike: 'delete_comment_like' },
  message: { like: 'like_message', unlike: 'delete_message_like' },
}

/** Counts likes, and those that were taken back. */
export const likesListeners: Listeners = (listen) =>
  void listen({
    actionCreator: LikeAction.fulfilled,
    effect({ meta: { arg } }, { extra }) {
      extra.services.analytics.log(events[arg.type][arg.like ? 'like' : 'unlike'])
    },
  })
