/**
 * Works something out once, for as long as all that it is made of is the same. The store returns the same list until
 * something changes in it, also when its records aren't in memory any more, so most of what it takes to know a large team
 * is known already.
 */
export function memoized<Sources extends readonly [object, ...unknown[]], Value>(
  work: (...sources: Sources) => Value,
): (...sources: Sources) => Value {
  const known = new WeakMap<object, { readonly sources: Sources; readonly value: Value }>()
  return (...sources) => {
    const before = known.get(sources[0])
    if (before?.sources.every((source, index) => source === sources[index])) return before.value
    const value = work(...sources)
    known.set(sources[0], { sources, value })
    return value
  }
}
