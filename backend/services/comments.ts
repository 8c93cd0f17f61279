import { create } from '@bufbuild/protobuf'
import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { Code } from '@connectrpc/connect'
import type { Announcement } from '../../protocol/gen/halvex/app/v3/announcements_pb'
import { type Comment, CommentSchema, Comments } from '../../protocol/gen/halvex/app/v3/comments_pb'
import { Like_Type } from '../../protocol/gen/halvex/app/v3/likes_pb'
import { MembershipRole } from '../../protocol/gen/halvex/app/v3/memberships_pb'
import { Notification_Type } from '../../protocol/gen/halvex/app/v3/notifications_pb'
import { now } from '../../src/lib/now'
import type { Backend } from '../backend'
import { notify } from '../notify'
import { shownAs } from '../people'
import { refuse, requireRole } from '../rights'
import { type Caller, service } from '../service'
import { readersOf, requirePost } from '../shown'
import type { Tables } from '../tables'
import { masked, mentionsAfter } from '../updates'
import { rewarded } from './campaignPoints'
import { postName, removeLikes, withLikes } from './likes'

/** Comments as one person sees them. */
export const commentsFor = (tables: Tables, uid: number, comments: readonly Comment[]): Comment[] =>
  withLikes(tables, uid, Like_Type.COMMENT, comments)

/** Removes comments with their replies and likes. */
export function removeComments(tables: Tables, comments: readonly Comment[]): void {
  for (const { id = 0, announcementId = 0, replyTo } of comments) {
    if (!replyTo)
      removeComments(
        tables,
        tables.comments.by('announcementId', announcementId).filter((reply) => reply.replyTo === id),
      )
    removeLikes(tables, { parentId: id, type: Like_Type.COMMENT })
    tables.comments.delete(id)
  }
}

/** Members comment on their team's posts. What they wrote is theirs to change, and their captains' to delete. */
export const comments = service(Comments, (backend) => {
  const { tables } = backend

  function find(caller: Caller, id: number | undefined) {
    const comment = tables.comments.get(id ?? 0)
    if (!comment) throw refuse('This comment no longer exists.', Code.NotFound)
    return { comment, post: requirePost(tables, caller, comment.announcementId) }
  }

  const seen = (comment: Comment, { uid }: Caller) => commentsFor(tables, uid, [comment])[0] ?? comment

  return {
    createComment({ announcementId, text, image, mentions, replyTo, ...creation }, caller) {
      const post = requirePost(tables, caller, announcementId)
      const thread = replyTo === undefined ? undefined : tables.comments.get(replyTo)
      if (replyTo !== undefined && (thread?.announcementId !== announcementId || thread?.replyTo))
        throw refuse('The comment that this answers no longer exists.', Code.NotFound)
      requireContent(text, image)
      const id = tables.comments.nextId()
      const createdAt = timestampFromMs(now())
      const comment = create(CommentSchema, {
        id,
        uid: caller.uid,
        announcementId,
        text,
        image,
        mentions,
        replyTo,
        timezone: creation.timezone,
        idempotencyKey: creation.idempotencyKey,
        lastModifiedByUid: caller.uid,
        createdAt,
        updatedAt: createdAt,
      })
      const answer = rewarded(tables, caller.uid, () => {
        tables.comments.put(id, comment)
        return seen(comment, caller)
      })
      tell(backend, post, comment, reasonsToTell(tables, post, comment))
      return answer
    },

    listComments({ announcementId }, caller) {
      requirePost(tables, caller, announcementId)
      const shown = commentsFor(tables, caller.uid, tables.comments.by('announcementId', announcementId))
      return {
        comments: shown.filter(({ replyTo }) => !replyTo),
        replies: shown.filter(({ replyTo }) => replyTo),
      }
    },

    updateComment(request, caller) {
      const { comment: stored, post } = find(caller, request.id)
      if (stored.uid !== caller.uid) throw refuse('Only its author can change a comment.')
      const { text, updateMask } = request
      const change = { text, mentions: mentionsAfter(stored.mentions, request), updateMask }
      const comment = masked(CommentSchema, stored, change, ['text', 'mentions'])
      requireContent(comment.text, comment.image)
      comment.lastModifiedByUid = caller.uid
      comment.updatedAt = timestampFromMs(now())
      tables.comments.put(comment.id ?? 0, comment)
      const added = comment.mentions.filter((uid) => !stored.mentions.includes(uid))
      tell(backend, post, comment, [toMentioned(added)])
      return seen(comment, caller)
    },

    deleteComment({ id }, caller) {
      const { comment, post } = find(caller, id)
      if (comment.uid !== caller.uid) requireRole(tables, caller, post.groupId, MembershipRole.CAPTAIN)
      removeComments(tables, [comment])
      return {}
    },
  }
})

function requireContent(text: string | undefined, image: string | undefined) {
  if (!text?.trim() && !image) throw refuse('A comment needs a text or a picture.', Code.InvalidArgument)
}

/** Whom a comment concerns, and why. */
type Reason = readonly [uids: readonly number[], body: string]

const toMentioned = (uids: readonly number[]): Reason => [uids, 'Mentioned you in a comment']

/** Whom a new comment concerns, the most important reason first. */
function reasonsToTell(tables: Tables, post: Announcement, comment: Comment): readonly Reason[] {
  const { uid, announcementId, mentions, replyTo } = comment
  const what = postName(post.type)
  const said = tables.comments.by('announcementId', announcementId)
  const repliedTo = said.filter((comment) => comment.id === replyTo)
  const author = shownAs(tables, post.uid, post.groupId)?.firstName ?? ''
  const authorsOf = (comments: readonly Comment[]) => comments.map((comment) => comment.uid ?? 0)
  return [
    toMentioned(mentions),
    [authorsOf(repliedTo), 'Replied to your comment'],
    [[post.uid ?? 0], `Commented on your ${what}`],
    [
      authorsOf(said),
      post.uid === uid ? `Also commented on their ${what}` : `Also commented on ${author}’s ${what}`,
    ],
  ]
}

/** Tells each person once, if they may read it. */
function tell(backend: Backend, post: Announcement, comment: Comment, reasons: readonly Reason[]) {
  const { id, uid, announcementId, mentions } = comment
  const readers = readersOf(backend.tables, post.groupId)
  const told = new Set<number>()
  for (const [uids, body] of reasons) {
    const others = uids.filter((other) => !told.has(other) && readers.has(other))
    for (const other of others) told.add(other)
    notify(backend, others, {
      type: Notification_Type.COMMENT,
      groupId: post.groupId,
      senderId: uid,
      parentId: announcementId,
      body,
      data: { case: 'comment', value: { commentId: id, announcementId, mentions } },
    })
  }
}
