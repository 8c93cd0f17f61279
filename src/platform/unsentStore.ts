/** Records that the device keeps for one person until they are done with, files included. Nobody else gets them. */
export interface UnsentStore {
  list(owner: number): Promise<readonly unknown[]>
  /** Takes the place of what had the same id. */
  put(owner: number, id: string, value: unknown): Promise<void>
  delete(owner: number, id: string): Promise<void>
  /** Whether all that it was given lies on the device by now. Where there is no room, or no database, it never will. */
  isComplete(): boolean
  /** Waits until no other window of the app has this one in hand, and has it from then on. */
  takeInHand(id: string): Promise<void>
}

/** The name stays as it is: devices have unsent posts under it. */
const store = 'keepsakes'

/** In the browser's own database, which takes files as they are. */
export function createUnsentStore(): UnsentStore {
  let opening: Promise<IDBDatabase> | undefined
  const reopen = () => {
    opening = undefined
  }
  function open() {
    opening ??= new Promise<IDBDatabase>((resolve, reject) => {
      const request = indexedDB.open('halvex', 1)
      request.onupgradeneeded = () => request.result.createObjectStore(store)
      request.onsuccess = () => {
        // A phone closes the database while the app is in the background.
        request.result.onclose = reopen
        resolve(request.result)
      }
      request.onerror = () => reject(request.error)
    })
    opening.catch(reopen)
    return opening
  }

  async function run<Result>(
    mode: IDBTransactionMode,
    act: (records: IDBObjectStore) => IDBRequest<Result>,
  ): Promise<Result> {
    const transaction = (await open()).transaction(store, mode)
    const request = act(transaction.objectStore(store))
    return new Promise((resolve, reject) => {
      transaction.oncomplete = () => resolve(request.result)
      transaction.onabort = () => reject(transaction.error)
    })
  }

  const missing = new Set<string>()
  const inHand = new Map<string, Promise<void>>()
  return {
    // Arrays stand behind all texts in the order of keys.
    list: (owner) => run('readonly', (records) => records.getAll(IDBKeyRange.bound([owner], [owner, []]))),
    async put(owner, id, value) {
      missing.add(id)
      await run('readwrite', (records) => records.put(value, [owner, id]))
      missing.delete(id)
    },
    async delete(owner, id) {
      missing.delete(id)
      await run('readwrite', (records) => records.delete([owner, id]))
    },
    isComplete: () => missing.size === 0,
    takeInHand(id) {
      const taken = inHand.get(id) ?? lockFor(id)
      inHand.set(id, taken)
      return taken
    },
  }
}

/** The browser gives a window's locks to the next one when it closes, however that happens. */
const lockFor = (id: string) =>
  new Promise<void>((resolve) => {
    if (!navigator.locks) return resolve()
    const lock = navigator.locks.request(`${store}/${id}`, () => {
      resolve()
      return new Promise(() => {})
    })
    // A browser that forbids locks does without.
    lock.catch(() => resolve())
  })

/** A store in memory, for tests: hand it to a second app to start that one again on the same device. */
export function memoryUnsentStore(): UnsentStore {
  const owners = new Map<number, Map<string, unknown>>()
  const of = (owner: number) => {
    const records = owners.get(owner) ?? new Map<string, unknown>()
    owners.set(owner, records)
    return records
  }
  return {
    // The browser's has them in the order of their ids, which says nothing.
    list: async (owner) => [...of(owner).values()].reverse(),
    put: async (owner, id, value) => void of(owner).set(id, structuredClone(value)),
    delete: async (owner, id) => void of(owner).delete(id),
    isComplete: () => true,
    takeInHand: async () => {},
  }
}
