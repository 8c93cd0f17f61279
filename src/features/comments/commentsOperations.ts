import { createAction } from '@reduxjs/toolkit'
import { ifNotFound } from '../../store/failures'
import { load, operation } from '../../store/operation'
import type { AppState } from '../../store/state'
import type { AppDispatch } from '../../store/types'
import { selectFile } from '../files/filesSelectors'
import { noTeam } from '../groups/group'
import type { Submission } from '../outbox/outbox'
import { EnqueueOperation, newSubmission } from '../outbox/outboxOperations'
import { ListUsers } from '../users/usersOperations'
import type { Comment, CommentDraft, CommentInfo } from './comment'

interface CreateArgs {
  readonly submissionId: string
  readonly info: CommentInfo
}

/** Stores a comment whose picture, if it has one, is uploaded; `sendComment` waits for that. */
export const CreateComment = operation(
  'CreateComment',
  ({ submissionId, info }: CreateArgs, { state, services }) => {
    const picture = info.image === undefined ? undefined : selectFile(state, info.image)?.url
    if (info.image !== undefined && !picture) throw new Error('The picture was not uploaded')
    return services.comments.createComment(submissionId, info, picture ?? info.gif)
  },
)

export type CommentSubmission = Extract<Submission, { parent: 'comment' }>

/**
 * Sends a comment as soon as its picture is uploaded, or the change of one, and gives it once it is stored. The list shows
 * it at once.
 */
export const sendComment = (info: CommentInfo) => (dispatch: AppDispatch, getState: () => AppState) => {
  const groupId = getState().groups.selectedGroup ?? noTeam
  const files = info.image === undefined ? [] : [info.image]
  const change = info.before
    ? ({ type: 'update', parentId: info.before.id } as const)
    : ({ type: 'create' } as const)
  const submission = newSubmission({ parent: 'comment', ...change, groupId, info, files })
  return dispatch(queueComment(submission as CommentSubmission))
}

/** Sends a comment: the first time, and again when that failed. */
export const queueComment =
  (submission: CommentSubmission) =>
  async (dispatch: AppDispatch): Promise<Comment | undefined> => {
    const result = await dispatch(EnqueueOperation({ submission }))
    return EnqueueOperation.fulfilled.match(result) ? (result.payload as Comment) : undefined
  }

interface UpdateArgs {
  readonly before: Comment
  readonly info: Pick<CommentInfo, 'text' | 'mentions'>
  readonly submissionId?: string
}

/** Changes the text of a comment. */
export const UpdateComment = operation(
  'UpdateComment',
  ({ before, info, submissionId }: UpdateArgs, { services }) =>
    services.comments.updateComment(before, info, submissionId),
)

/** Deletes a comment with the replies to it. */
export const DeleteComment = operation(
  'DeleteComment',
  async ({ comment: { id, announcementId } }: { comment: Comment }, { state, services, dispatch }) => {
    await services.comments.deleteComment(id).catch(ifNotFound)
    const hasReplies = Object.values(state.comments.comments).some(({ replyTo }) => replyTo === id)
    // The post counted them too.
    if (hasReplies) void dispatch(GetComments({ announcementId }))
  },
  { pendingId: ({ comment }) => `DeleteComment-${comment.id}` },
)

/** Stores comments that came with something else: the feed brings the newest one of each post. */
export const AddComments = createAction<readonly Comment[]>('AddComments')

/** Keeps what was begun below a post for when its comments are opened again. */
export const KeepComment = createAction<CommentDraft & { readonly announcementId: number }>('KeepComment')

/** Loads all comments of a post, with everybody in them: a comment whose author isn't known doesn't show. */
export const GetComments = load(
  'GetComments',
  async ({ announcementId }: { announcementId: number }, { state, services, dispatch }) => {
    const known = state.comments.commentsByAnnouncement[announcementId] ?? []
    const comments = await services.comments.listComments(announcementId)
    await dispatch(
      ListUsers({ userIds: comments.flatMap(({ uid, mentions }) => [uid, ...mentions]) }),
    ).unwrap()
    // Only what was known before can be gone: somebody may have commented meanwhile.
    return { comments, gone: known.filter((id) => !comments.some((comment) => comment.id === id)) }
  },
  { pendingId: ({ announcementId }) => `GetComments-${announcementId}` },
)
