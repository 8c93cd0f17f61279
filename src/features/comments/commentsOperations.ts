import { operation } from '../../store/operation'
import { selectFile } from '../files/filesSelectors'
import { ListUsers } from '../users/usersOperations'
import type { Comment, CommentInfo } from './comment'

/** Stores a comment whose picture, if it has one, is uploaded; `sendComment` waits for that. */
export const CreateComment = operation(
  'CreateComment',
  ({ info }: { info: CommentInfo }, { state, services }) => {
    const picture = info.image === undefined ? undefined : selectFile(state, info.image)?.url
    if (info.image !== undefined && !picture) throw new Error('The picture was not uploaded')
    return services.comments.createComment(info, picture ?? info.gif)
  },
)

/** Changes the text of a comment. */
export const UpdateComment = operation(
  'UpdateComment',
  ({ id, ...info }: Pick<Comment, 'id' | 'text' | 'mentions'>, { state, services }) => {
    const stored = state.comments.comments[id]
    if (!stored) throw new Error('This comment no longer exists')
    return services.comments.updateComment(stored, info)
  },
  { pendingId: ({ id }) => `UpdateComment-${id}` },
)

export const DeleteComment = operation('DeleteComment', ({ comment }: { comment: Comment }, { services }) =>
  services.comments.deleteComment(comment.id),
)

/** Loads all comments of a post. */
export const GetComments = operation(
  'GetComments',
  async ({ announcementId }: { announcementId: number }, { state, services, dispatch }) => {
    const known = state.comments.commentsByAnnouncement[announcementId] ?? []
    const comments = await services.comments.listComments(announcementId)
    void dispatch(ListUsers({ userIds: comments.flatMap(({ uid, mentions }) => [uid, ...mentions]) }))
    // Only what was known before can be gone: somebody may have commented meanwhile.
    return { comments, gone: known.filter((id) => !comments.some((comment) => comment.id === id)) }
  },
  { pendingId: ({ announcementId }) => `GetComments-${announcementId}`, failure: 'page' },
)
