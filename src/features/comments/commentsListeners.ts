import type { Listeners } from '../../store/listeners'
import { CreateComment, DeleteComment } from './commentsOperations'

/** Counts what people comment. */
export const commentsListeners: Listeners = (listen) => {
  listen({
    actionCreator: CreateComment.fulfilled,
    effect: (_, { extra }) => extra.services.analytics.log('create_comment'),
  })
  listen({
    actionCreator: DeleteComment.fulfilled,
    effect: (_, { extra }) => extra.services.analytics.log('delete_comment'),
  })
}
