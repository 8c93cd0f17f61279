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
import type { Comment, CommentInfo } from './comment'
import type { StoredText } from './mentions'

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

/** Sends a comment as soon as its picture is uploaded, and gives it once it is stored. The list shows it at once. */
export const sendComment = (info: CommentInfo) => (dispatch: AppDispatch, getState: () => AppState) => {
  const groupId = getState().groups.selectedGroup ?? noTeam
  const files = info.image === undefined ? [] : [info.image]
  const submission = newSubmission({ parent: 'comment', type: 'create', groupId, info, files })
  return dispatch(queueComment(submission as CommentSubmission))
}

/** Sends a comment: the first time, and again when that failed. */
export const queueComment =
  (submission: CommentSubmission) =>
  async (dispatch: AppDispatch): Promise<Comment | undefined> => {
    const result = await dispatch(EnqueueOperation({ submission }))
    return EnqueueOperation.fulfilled.match(result) ? (result.payload as Comment) : undefined
  }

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

/** Deletes a comment with the replies to it. */
export const DeleteComment = operation(
  'DeleteComment',
  async ({ comment: { id, announcementId } }: { comment: Comment }, { state, services, dispatch }) => {
    await services.comments.deleteComment(id).catch(ifNotFound)
    const hasReplies = Object.values(state.comments.comments).some(({ replyTo }) => replyTo === id)
    // The post counted them too.
    if (hasReplies) void dispatch(GetComments({ announcementId }))
  },
)

/** Stores comments that came with something else: the feed brings the newest one of each post. */
export const AddComments = createAction<readonly Comment[]>('AddComments')

/** Keeps what was begun below a post for when its comments are opened again. */
export const KeepComment = createAction<StoredText & { readonly announcementId: number }>('KeepComment')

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
