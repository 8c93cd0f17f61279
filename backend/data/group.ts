export type Key = string | number

/** A record in memory: as it lies on the disk, until somebody first asks for it. */
export interface Entry {
  readonly key: Key
  value: unknown
}

/** Where a record stands among others: the newest first, and of the same time the one that was added first. */
export interface Place {
  readonly time: number
  readonly key: Key
}

const isBefore = (one: Place, other: Place) =>
  one.time > other.time || (one.time === other.time && Number(one.key) < Number(other.key))

/** Some records in that order, which is kept while they come and go: nobody sorts thousands for the first twenty. */
class Newest {
  readonly #places: Place[]

  constructor(places: Iterable<Place>) {
    this.#places = [...places].sort((one, other) => (isBefore(one, other) ? -1 : 1))
  }

  add(place: Place): void {
    this.#places.splice(this.#indexOf(place), 0, place)
  }

  remove(place: Place): void {
    const index = this.#indexOf(place)
    if (this.#places[index]?.key === place.key) this.#places.splice(index, 1)
  }

  /** The keys that follow a place, whose record itself may be gone. */
  *after(place: Place | undefined): Generator<Key> {
    const start = place ? this.#indexOf(place) : 0
    for (let index = start; index < this.#places.length; index++) {
      const { key } = this.#places[index] as Place
      if (key !== place?.key) yield key
    }
  }

  /** The index at which a place stands, or would. */
  #indexOf(place: Place): number {
    let [low, high] = [0, this.#places.length]
    while (low < high) {
      const middle = (low + high) >> 1
      const other = this.#places[middle]
      if (other && isBefore(other, place)) low = middle + 1
      else high = middle
    }
    return low
  }
}

/** Some records of a table, in the order in which they were added. */
export class Group {
  entries = new Set<Entry>()
  #list?: readonly unknown[] | undefined
  #latest?: Iterable<unknown> | undefined
  #newest?: Newest
  #last = 0
  #isMixed = false

  list(read: (entry: Entry) => unknown): readonly unknown[] {
    this.#list ??= [...eachOf(this.#ordered(), read)]
    return this.#list
  }

  /** The last one first. */
  latest(read: (entry: Entry) => unknown): Iterable<unknown> {
    this.#latest ??= eachOf([...this.#ordered()].reverse(), read)
    return this.#latest
  }

  #ordered(): ReadonlySet<Entry> {
    if (this.#isMixed)
      this.entries = new Set([...this.entries].sort((one, other) => Number(one.key) - Number(other.key)))
    this.#isMixed = false
    return this.entries
  }

  newest(timeOf: ReadonlyMap<Key, number>): Newest {
    this.#newest ??= new Newest(Array.from(this.entries, ({ key }) => ({ key, time: timeOf.get(key) ?? 0 })))
    return this.#newest
  }

  change(entry: Entry, isThere: boolean, time = 0) {
    const { key } = entry
    this.#list = undefined
    this.#latest = undefined
    if (isThere === this.entries.has(entry)) return
    if (!isThere) {
      this.entries.delete(entry)
      this.#newest?.remove({ key, time })
      return
    }
    // A record that comes back, after a failed deletion say, has its old place.
    if (typeof key === 'number') {
      if (key < this.#last) this.#isMixed = true
      else this.#last = key
    }
    this.entries.add(entry)
    this.#newest?.add({ key, time })
  }
}

/** The records of these entries, without those that can't be read. */
const eachOf = (entries: Iterable<Entry>, read: (entry: Entry) => unknown): Iterable<unknown> => ({
  *[Symbol.iterator]() {
    for (const entry of entries) {
      const record = read(entry)
      if (record !== undefined) yield record
    }
  },
})
