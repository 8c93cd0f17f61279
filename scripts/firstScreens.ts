import type { Plugin } from 'vite'

/**
 * Puts what the app needs at once into one file for each name: all that the named modules import. The bundler alone
 * makes a hundred small ones of it, because later pages share parts of it.
 */
export function firstScreens(screens: Readonly<Record<string, RegExp>>): Plugin {
  const needed = new Map(Object.keys(screens).map((name) => [name, new Set<string>()]))
  return {
    name: 'first-screens',
    apply: 'build',
    config: () => ({
      build: {
        rolldownOptions: {
          output: {
            codeSplitting: {
              // What several screens need comes with the first of them.
              groups: [...needed].map(([name, ids], index) => ({
                name,
                test: (id: string) => ids.has(id),
                priority: needed.size - index,
              })),
            },
          },
        },
      },
    }),
    buildEnd() {
      for (const [name, ids] of needed) {
        const add = (id: string) => {
          if (ids.has(id)) return
          ids.add(id)
          // Every icon of the app is named there, but a page only uses a few.
          if (!id.endsWith('/design/icons.ts')) this.getModuleInfo(id)?.importedIds.forEach(add)
        }
        ids.clear()
        for (const id of this.getModuleIds()) if (screens[name]?.test(id)) add(id)
      }
    },
  }
}
