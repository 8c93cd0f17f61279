import { create } from '@bufbuild/protobuf'
import { createRouterTransport, type Transport } from '@connectrpc/connect'
import { type Backend, createBackend } from '../../backend/backend'
import { openData } from '../../backend/data/data'
import { startMembership } from '../../backend/joining'
import { addUser } from '../../backend/people'
import { routesOf } from '../../backend/services'
import { Group_Permission, GroupSchema } from '../../protocol/gen/halvex/app/v3/groups_pb'
import { Membership_Type, MembershipRole } from '../../protocol/gen/halvex/app/v3/memberships_pb'

/** The local back end in memory, reached without a network. */
export interface TestBackend extends Backend {
  readonly transport: Transport
  /** Adds a person with a role in team 1, and gives what signs their calls. */
  add(
    firstName: string,
    role?: keyof typeof MembershipRole,
  ): { uid: number; firebaseUid: string; token: string }
}

export async function createTestBackend(): Promise<TestBackend> {
  const backend = createBackend(await openData())
  const { tables, tokens } = backend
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
    transport: createRouterTransport(routesOf(backend)),
    add(firstName, role = 'ATHLETE') {
      const firebaseUid = `identity of ${firstName}`
      const { uid = 0 } = addUser(tables, { firebaseUid, firstName })
      startMembership(tables, {
        uid,
        parentId: 1,
        type: Membership_Type.GROUP,
        role: MembershipRole[role],
      })
      return { uid, firebaseUid, token: tokens.sign({ sub: firebaseUid }) }
    },
  }
}
