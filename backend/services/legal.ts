import { create } from '@bufbuild/protobuf'
import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { ConsentSchema, Legal } from '../../protocol/gen/halvex/app/v3/legal_pb'
import { now } from '../../src/lib/now'
import { service } from '../service'

/** Keeps who agreed to which terms, and when. */
export const legal = service(Legal, ({ tables }) => ({
  createConsent({ $typeName, ...consent }, caller) {
    const id = tables.consents.nextId()
    // By our clock: that of a device may be wrong.
    const dateOfConsent = timestampFromMs(now())
    const stored = create(ConsentSchema, { ...consent, id, uid: String(caller.uid), dateOfConsent })
    tables.consents.put(id, stored)
    return stored
  },
}))
