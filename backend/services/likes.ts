import { create } from '@bufbuild/protobuf'
import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { Code } from '@connectrpc/connect'
import { Announcement_Type } from '../../protocol/gen/halvex/app/v3/announcements_pb'
import { type Like, Like_Type, LikeSchema, Likes } from '../../protocol/gen/halvex/app/v3/likes_pb'
import { Notification_Type } from '../../protocol/gen/halvex/app/v3/notifications_pb'
import { now } from '../../src/lib/now'
import { requireChat, showLikes } from '../chats'
import { notify } from '../notify'
import { refuse } from '../rights'
import { type Caller, service } from '../service'
import { requirePost } from '../shown'
import type { Tables } from '../tables'
import { rewarded } from './campaignPoints'

const { ANNOUNCEMENT, COMMENT, MESSAGE } = Like_Type

interface LikedItem {
  readonly parentId?: number
  readonly type?: Like_Type
}

const likesOn = ({ likes }: Tables, { parentId, type = ANNOUNCEMENT }: LikedItem): Like[] =>
  likes.by('parentId', parentId).filter((like) => (like.type ?? ANNOUNCEMENT) === type)

/** Comments or messages as one person sees them: with the number of their likes, and whether there is one of theirs. */
export function withLikes<Item extends { readonly id?: number }>(
  tables: Tables,
  uid: number,
  type: Like_Type,
  items: readonly Item[],
): Item[] {
  return items.map((item) => {
    const likes = likesOn(tables, { parentId: item.id, type })
    return { ...item, likeCount: likes.length, liked: likes.some((like) => like.uid === uid) }
  })
}

/** Takes all likes of something away. */
export function removeLikes(tables: Tables, item: LikedItem): void {
  for (const { id = 0 } of likesOn(tables, item)) tables.likes.delete(id)
}

const postNames: Readonly<Record<Announcement_Type, string>> = {
  [Announcement_Type.NOT_SET]: 'post',
  [Announcement_Type.PLAIN]: 'post',
  [Announcement_Type.VIDEO]: 'video',
  [Announcement_Type.WORKOUT]: 'workout',
}

/** The word for a post in a notification. */
export const postName = (type: Announcement_Type | undefined): string =>
  postNames[type ?? Announcement_Type.NOT_SET] ?? 'post'

/** Whoever sees a post, a comment or a message may like it, once. */
export const likes = service(Likes, (backend) => {
  const { tables } = backend

  /** The item, if the caller may see it: whose it is, and what to call it. */
  function requireItem(caller: Caller, { parentId = 0, type = ANNOUNCEMENT }: LikedItem) {
    if (type === MESSAGE) {
      const message = tables.messages.get(parentId)
      if (!message || message.isRemoved) throw refuse('This message no longer exists.', Code.NotFound)
      const { groupId, id: chatId } = requireChat(tables, caller, message.chatId)
      return { uid: message.uid, name: 'message', groupId, chatId }
    }
    const comment = type === COMMENT ? tables.comments.get(parentId) : undefined
    if (type === COMMENT && !comment) throw refuse('This comment no longer exists.', Code.NotFound)
    const post = requirePost(tables, caller, comment?.announcementId ?? parentId)
    const { groupId, id: announcementId } = post
    return comment
      ? { uid: comment.uid, name: 'comment', groupId, announcementId }
      : { uid: post.uid, name: postName(post.type), groupId }
  }

  return {
    createLike({ parentId, type = ANNOUNCEMENT, timezone, idempotencyKey }, caller) {
      const { uid, name, groupId, ...place } = requireItem(caller, { parentId, type })
      const known = likesOn(tables, { parentId, type }).find((like) => like.uid === caller.uid)
      if (known) return known
      const id = tables.likes.nextId()
      const createdAt = timestampFromMs(now())
      const like = create(LikeSchema, {
        id,
        uid: caller.uid,
        parentId,
        type,
        timezone,
        idempotencyKey,
        createdAt,
        updatedAt: createdAt,
      })
      const answer = rewarded(tables, caller.uid, () => {
        tables.likes.put(id, like)
        return like
      })
      if (type === MESSAGE) showLikes(backend, parentId ?? 0)
      notify(backend, uid ? [uid] : [], {
        type: Notification_Type.LIKE,
        groupId,
        senderId: caller.uid,
        parentId,
        body: `Liked your ${name}`,
        data: { case: 'like', value: { ...place, parentId, type, likeId: id } },
      })
      return answer
    },

    deleteLike(item, caller) {
      const own = likesOn(tables, item).filter(({ uid }) => uid === caller.uid)
      for (const { id = 0 } of own) tables.likes.delete(id)
      // Whoever has no like there may have no part in the chat either.
      if (item.type === MESSAGE && own.length > 0) showLikes(backend, item.parentId ?? 0)
      return {}
    },

    /** The newest first. */
    listLikes(item, caller) {
      requireItem(caller, item)
      return { likes: likesOn(tables, item).reverse() }
    },
  }
})
