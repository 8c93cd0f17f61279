import { timestampMs } from '@bufbuild/protobuf/wkt'
import type { Backend } from '../backend'
import { at } from './days'
import type { Demo } from './team'

/** Whatever the demo team was told of before yesterday, they have read. */
export async function addNotifications(_: Demo, { tables }: Backend): Promise<void> {
  const { notifications } = tables
  for (const notification of notifications.all()) {
    const { id = 0, createdAt } = notification
    if (createdAt && timestampMs(createdAt) < at(-1)) notifications.put(id, { ...notification, read: true })
  }
}
