import { create } from '@bufbuild/protobuf'
import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { Code } from '@connectrpc/connect'
import {
  NotificationTokenSchema,
  NotificationTokens,
} from '../../protocol/gen/halvex/app/v3/notification_tokens_pb'
import { now } from '../../src/lib/now'
import { refuse } from '../rights'
import { service } from '../service'

/** The devices on which people get pushes. */
export const notificationTokens = service(NotificationTokens, ({ tables }) => {
  const { notificationTokens: tokens } = tables
  return {
    listNotificationTokens: (_, { uid }) => ({ tokens: [...tokens.by('uid', uid)] }),

    /** A device belongs to whoever signed in on it last. */
    createNotificationToken({ token, device }, { uid }) {
      if (!token) throw refuse('A device needs a token.', Code.InvalidArgument)
      for (const other of tokens.by('token', token)) tokens.delete(other.id ?? 0)
      const id = tokens.nextId()
      const time = timestampFromMs(now())
      const created = { id, token, device, uid, createdAt: time, updatedAt: time }
      tokens.put(id, create(NotificationTokenSchema, created))
      return created
    },

    deleteNotificationToken({ id = 0 }, { uid }) {
      if (tokens.get(id)?.uid !== uid) throw refuse('This device is not registered.', Code.NotFound)
      tokens.delete(id)
      return {}
    },
  }
})
