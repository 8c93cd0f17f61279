import { create } from '@bufbuild/protobuf'
import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { createRouterTransport, type Transport } from '@connectrpc/connect'
import { type Backend, createBackend } from '../../backend/backend'
import { openData } from '../../backend/data/data'
import { Group_Permission, GroupSchema } from '../../protocol/gen/halvex/app/v3/groups_pb'
import {
  Membership_Type,
  MembershipRole,
  MembershipSchema,
} from '../../protocol/gen/halvex/app/v3/memberships_pb'
import { UserSchema } from '../../protocol/gen/halvex/app/v3/users_pb'

/** The local back end in memory, reached without a network. */
export interface TestBackend extends Backend {
  readonly transport: Transport
  /** Adds a person with a role in team 1, and gives what signs their calls. */
  add(firstName: string, role?: keyof typeof MembershipRole): { uid: number; token: string }
}

export async function createTestBackend(): Promise<TestBackend> {
  const backend = createBackend(await openData())
  const { tables, tokens } = backend
  const start = timestampFromMs(0)
  tables.groups.put(
    tables.groups.nextId(),
    create(GroupSchema, {
      id: 1,
      name: 'Rowing',
      teamCode: 'row-team-one',
      permission: Group_Permission.PRIVATE,
      isActive: true,
    }),
  )
  return {
    ...backend,
    transport: createRouterTransport(backend.routes),
    add(firstName, role = 'ATHLETE') {
      const uid = tables.users.nextId()
      const firebaseUid = `identity of ${firstName}`
      tables.users.put(uid, create(UserSchema, { uid, firebaseUid, firstName, createdAt: start }))
      const id = tables.memberships.nextId()
      tables.memberships.put(
        id,
        create(MembershipSchema, {
          id,
          uid,
          parentId: 1,
          type: Membership_Type.GROUP,
          role: MembershipRole[role],
          start,
        }),
      )
      return { uid, token: tokens.sign({ sub: firebaseUid }) }
    },
  }
}
