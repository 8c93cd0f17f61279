import { pages } from '../../navigation'
import type { Feature } from '../../store/feature'
import { quietly } from '../../store/operation'
import { baseOf } from '../outbox/baseOf'
import type { Comment } from './comment'
import { createCommentsApi } from './commentsApi'
import { CreateComment, DeleteComment, UpdateComment } from './commentsOperations'
import * as routes from './commentsRoutes'
import { type CommentsState, commentsReducer } from './commentsSlice'

declare module '../../store/state' {
  interface AppState {
    readonly comments: CommentsState
  }
  interface Services {
    readonly comments: ReturnType<typeof createCommentsApi>
  }
}

export const commentsFeature: Feature = {
  state: { comments: commentsReducer },
  services: { comments: createCommentsApi },
  senders: {
    comment: {
      send: ({ id: submissionId, info, unanswered = [] }) =>
        info.before
          ? quietly(UpdateComment({ submissionId, info, before: baseOf(info.before, unanswered, info) }))
          : quietly(CreateComment({ submissionId, info })),
      talkOf: ({ info }) => `post ${info.announcementId}`,
      blank: ({ announcementId }) => ({ announcementId, mentions: [] }),
      begun: ({ before, ...info }) => ({ ...info, ...before, before }),
      isShown: ({ comments }, { id }) =>
        Object.values(comments.comments).some(({ idempotencyKey }) => idempotencyKey === id),
      delete: (comment: Comment) => quietly(DeleteComment({ comment })),
    },
  },
  pages: pages(routes, {
    CommentsRoute: () => import('./CommentsSheet'),
  }),
}
