import { create } from '@bufbuild/protobuf'
import { ConsentSchema, Legal } from '../../protocol/gen/halvex/app/v3/legal_pb'
import { service } from '../service'

/** Keeps who agreed to which terms, and when. */
export const legal = service(Legal, ({ tables }) => ({
  createConsent({ $typeName, ...consent }, caller) {
    const id = tables.consents.nextId()
    const stored = create(ConsentSchema, { ...consent, id, uid: String(caller.uid) })
    tables.consents.put(id, stored)
    return stored
  },
}))
