/** A list of records, and what its table does with it. */
export interface LazyList {
  readonly list: readonly unknown[]
  /** The transaction in which somebody has asked for it last. */
  askedIn?: object | undefined
  load(): void
  forget(): void
}

/**
 * Makes a list that reads its records when somebody looks into it, and may forget them again. It stays the same list: what
 * was worked out from it is found beside it without a look, and a large team's year needn't be in memory.
 */
export function lazyList(read: () => readonly unknown[]): LazyList {
  let records: readonly unknown[] | undefined
  function load() {
    records ??= read()
    return records
  }
  const list = new Proxy<readonly unknown[]>([], {
    get(_, name) {
      const loaded = load()
      const value = Reflect.get(loaded, name)
      // Whoever goes through it does so undisturbed, and as fast as through any other list.
      return typeof value === 'function' && name !== 'constructor' ? value.bind(loaded) : value
    },
    has: (_, name) => Reflect.has(load(), name),
    ownKeys: () => Reflect.ownKeys(load()),
    getOwnPropertyDescriptor: (_, name) => Reflect.getOwnPropertyDescriptor(load(), name),
  })
  return {
    list,
    load: () => void load(),
    forget() {
      records = undefined
    },
  }
}
