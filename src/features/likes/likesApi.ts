import { Like_Type, type Like as LikeMessage, Likes } from '../../../protocol/gen/halvex/app/v3/likes_pb'
import type { Gateway } from '../../gateway/gateway'
import { timeFrom, wireEnum } from '../../gateway/wire'
import type { Complete } from '../../lib/complete'
import { sqlTimezone } from '../../lib/timezone'
import type { Like, LikeType } from './like'

/** Notifications of likes name the kind of what was liked too. */
export const likeTypes = wireEnum<LikeType>({
  announcement: Like_Type.ANNOUNCEMENT,
  comment: Like_Type.COMMENT,
  message: Like_Type.MESSAGE,
})

export function createLikesApi(gateway: Gateway) {
  const likes = gateway.client(Likes)
  return {
    async create(parentId: number, type: LikeType) {
      return likeFrom(
        await likes.createLike({
          parentId,
          type: likeTypes.to(type),
          timezone: sqlTimezone(),
          idempotencyKey: crypto.randomUUID(),
        }),
      )
    },

    async deleteLike(parentId: number, type: LikeType): Promise<undefined> {
      await likes.deleteLike({ parentId, type: likeTypes.to(type) })
    },

    listLikes: async (parentId: number, type: LikeType) =>
      gateway.records((await likes.listLikes({ parentId, type: likeTypes.to(type) })).likes, likeFrom),
  }
}

const likeFrom = (message: LikeMessage): Complete<Like> => ({
  id: message.id ?? -1,
  uid: message.uid ?? -1,
  parentId: message.parentId ?? -1,
  type: likeTypes.need(message.type ?? Like_Type.ANNOUNCEMENT, 'kind of like'),
  points: message.points,
  createdAt: timeFrom(message.createdAt) ?? 0,
  updatedAt: timeFrom(message.updatedAt) ?? 0,
})
