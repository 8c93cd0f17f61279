/** What is kept on the device for one person until it is done with, files included. Nobody else's is ever handed out. */
export interface Keepsakes {
  list(owner: number): Promise<readonly unknown[]>
  /** Takes the place of what had the same id. */
  put(owner: number, id: string, value: unknown): Promise<void>
  delete(owner: number, id: string): Promise<void>
}

const store = 'keepsakes'

/** In the browser's own database, which takes files as they are. */
export function createKeepsakes(): Keepsakes {
  let opening: Promise<IDBDatabase> | undefined
  function open() {
    opening ??= new Promise((resolve, reject) => {
      const request = indexedDB.open('halvex', 1)
      request.onupgradeneeded = () => request.result.createObjectStore(store)
      request.onsuccess = () => resolve(request.result)
      request.onerror = () => reject(request.error)
    })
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

  return {
    // Arrays stand behind all texts in the order of keys.
    list: (owner) => run('readonly', (records) => records.getAll(IDBKeyRange.bound([owner], [owner, []]))),
    put: async (owner, id, value) => {
      await run('readwrite', (records) => records.put(value, [owner, id]))
    },
    delete: (owner, id) => run('readwrite', (records) => records.delete([owner, id])),
  }
}

/** For as long as it is held: hand it to a second app to start that one again on the same device. */
export function memoryKeepsakes(): Keepsakes {
  const owners = new Map<number, Map<string, unknown>>()
  const of = (owner: number) => {
    const records = owners.get(owner) ?? new Map<string, unknown>()
    owners.set(owner, records)
    return records
  }
  return {
    list: async (owner) => [...of(owner).values()],
    put: async (owner, id, value) => void of(owner).set(id, structuredClone(value)),
    delete: async (owner, id) => void of(owner).delete(id),
  }
}
