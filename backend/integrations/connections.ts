import { randomBytes } from 'node:crypto'
import type { Integration_Type } from '../../protocol/gen/halvex/app/v3/integration_type_pb'
import type { Backend } from '../backend'

/** A service whose workouts somebody gets. */
interface Connection {
  readonly uid: number
  readonly type: Integration_Type
}

/** A connection that somebody has yet to allow at the service. */
export interface ConnectionRequest extends Connection {
  readonly token: string
  /** Given once they have allowed it: whoever brings it back has been there. */
  readonly code?: string
}

export const randomText = () => randomBytes(24).toString('base64url')

export function createConnections({ data }: Pick<Backend, 'data'>) {
  const connections = data.values<Connection>('connections')
  const requests = data.values<ConnectionRequest>('connectionRequests')
  const keyOf = ({ uid, type }: Connection) => `${uid} ${type}`
  return {
    requests,
    of: (uid: number) => connections.all().filter((connection) => connection.uid === uid),
    has: (connection: Connection) => connections.get(keyOf(connection)) !== undefined,
    add: (connection: Connection) => connections.put(keyOf(connection), connection),
    remove: (connection: Connection) => connections.delete(keyOf(connection)),
  }
}
