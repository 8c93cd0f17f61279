import { type Comment as CommentMessage, Comments } from '../../../protocol/gen/halvex/app/v3/comments_pb'
import { type Gateway, sentAs } from '../../gateway/gateway'
import { timeFrom } from '../../gateway/wire'
import type { Complete } from '../../lib/complete'
import { mentionsChange } from '../../lib/listChange'
import { sqlTimezone } from '../../lib/timezone'
import type { Comment, CommentInfo } from './comment'

type TextInfo = Pick<CommentInfo, 'text' | 'mentions'>

export function createCommentsApi(gateway: Gateway) {
  const comments = gateway.client(Comments)
  return {
    /** `image` is the address of a picture or GIF. */
    async createComment(
      idempotencyKey: string,
      { announcementId, text, mentions, replyTo }: CommentInfo,
      image: string | undefined,
    ) {
      return commentFrom(
        await comments.createComment({
          announcementId,
          text,
          image,
          mentions: [...mentions],
          replyTo,
          timezone: sqlTimezone(),
          idempotencyKey,
        }),
      )
    },

    /** Sends only what differs from the comment that was there before. */
    async updateComment(stored: Comment, { text, mentions }: TextInfo, submissionId?: string) {
      const isOtherText = text !== stored.text
      // The text names people by their place among these, which another device may have changed.
      const areOtherMentions =
        mentions.join() !== stored.mentions.join() || (isOtherText && mentions.length > 0)
      return commentFrom(
        await comments.updateComment(
          {
            id: stored.id,
            ...(isOtherText && { text }),
            ...(areOtherMentions && mentionsChange(stored.mentions, mentions)),
            updateMask: {
              paths: [...(isOtherText ? ['text'] : []), ...(areOtherMentions ? ['mentions'] : [])],
            },
          },
          sentAs(submissionId),
        ),
      )
    },

    /** All comments of a post, and all replies to them. */
    async listComments(announcementId: number) {
      const answer = await comments.listComments({ announcementId })
      return gateway.records([...answer.comments, ...answer.replies], commentFrom)
    },

    async deleteComment(id: number) {
      await comments.deleteComment({ id })
    },
  }
}

/** The feed brings the newest comment of each post. */
export const commentFrom = (message: CommentMessage): Complete<Comment> => ({
  id: message.id ?? 0,
  uid: message.uid ?? -1,
  announcementId: message.announcementId ?? 0,
  replyTo: message.replyTo,
  text: message.text,
  image: message.image,
  points: message.points,
  mentions: message.mentions,
  likeCount: message.likeCount ?? 0,
  liked: message.liked ?? false,
  createdAt: timeFrom(message.createdAt) ?? 0,
  updatedAt: timeFrom(message.updatedAt) ?? 0,
  idempotencyKey: message.idempotencyKey,
})
