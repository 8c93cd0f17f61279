/** Stands for something that is made only when somebody looks at it. */
export function lazy<Thing extends object>(make: () => Thing): Thing {
  let made: Thing | undefined
  const thing = () => {
    made ??= make()
    return made
  }
  return new Proxy({} as Thing, {
    get: (_, name) => Reflect.get(thing(), name),
    has: (_, name) => Reflect.has(thing(), name),
  })
}
