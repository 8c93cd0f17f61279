type Load<Item> = (ids: number[]) => Promise<readonly Item[]>

/**
 * Many views ask for the same people when a page opens. Everybody who is asked for at one moment is one call, and
 * whoever is on the way already isn't asked for again.
 */
export function batched<Item extends { readonly id: number }>(load: Load<Item>) {
  const onTheWay = new Map<number, Promise<readonly Item[]>>()
  let next: { readonly ids: Set<number>; readonly items: Promise<readonly Item[]> } | undefined

  function start() {
    const ids = new Set<number>()
    const items = Promise.resolve()
      .then(() => {
        next = undefined
        return load([...ids])
      })
      .finally(() => {
        for (const id of ids) onTheWay.delete(id)
      })
    return { ids, items }
  }

  return {
    async load(ids: readonly number[]): Promise<Item[]> {
      const batches = new Set<Promise<readonly Item[]>>()
      for (const id of ids) {
        let items = onTheWay.get(id)
        if (!items) {
          next ??= start()
          next.ids.add(id)
          items = next.items
          onTheWay.set(id, items)
        }
        batches.add(items)
      }
      const wanted = new Set(ids)
      return (await Promise.all(batches)).flat().filter(({ id }) => wanted.has(id))
    },

    forget() {
      onTheWay.clear()
      next = undefined
    },
  }
}
