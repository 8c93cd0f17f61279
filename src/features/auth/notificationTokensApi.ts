import {
  NotificationTokens,
  type NotificationToken as TokenMessage,
} from '../../../protocol/gen/halvex/app/v3/notification_tokens_pb'
import { Users } from '../../../protocol/gen/halvex/app/v3/users_pb'
import type { Gateway } from '../../gateway/gateway'
import { timeFrom } from '../../gateway/wire'
import type { Complete } from '../../lib/complete'
import type { NotificationToken } from './notificationToken'

/** Devices are compared by their tokens here, so that these secrets go no further. */
export function createNotificationTokensApi(gateway: Gateway) {
  const tokens = gateway.client(NotificationTokens)
  const users = gateway.client(Users)

  const list = async (deviceToken: string | undefined) =>
    (await tokens.listNotificationTokens({})).tokens.map((token) => tokenFrom(token, deviceToken))

  return {
    /** The user's devices; `deviceToken` is this one's. */
    list,

    create: async (token: string, device: string) =>
      tokenFrom(await tokens.createNotificationToken({ token, device }), token),

    async deleteToken(id: number) {
      await tokens.deleteNotificationToken({ id })
    },

    /** Keeps whether the user lets their phone show notifications. */
    async updateOptIn(uid: number, notificationsOptIn: boolean) {
      await users.updateUser({ uid, notificationsOptIn, updateMask: { paths: ['notificationsOptIn'] } })
    },
  }
}

const tokenFrom = (message: TokenMessage, deviceToken: string | undefined): Complete<NotificationToken> => ({
  id: message.id ?? 0,
  device: message.device ?? '',
  uid: message.uid ?? 0,
  isCurrent: message.token === deviceToken,
  createdAt: timeFrom(message.createdAt) ?? 0,
  updatedAt: timeFrom(message.updatedAt) ?? 0,
})
