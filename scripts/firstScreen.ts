import type { Plugin } from 'vite'

/**
 * Puts all that the app needs before its first page into one file. The bundler alone makes some forty small ones
 * of it, because later pages share parts of it.
 */
export function firstScreen(entry: RegExp): Plugin {
  const needed = new Set<string>()
  return {
    name: 'first-screen',
    apply: 'build',
    config: () => ({
      build: {
        rolldownOptions: {
          output: { codeSplitting: { groups: [{ name: 'start', test: (id: string) => needed.has(id) }] } },
        },
      },
    }),
    buildEnd() {
      const add = (id: string) => {
        if (needed.has(id)) return
        needed.add(id)
        this.getModuleInfo(id)?.importedIds.forEach(add)
      }
      needed.clear()
      for (const id of this.getModuleIds()) if (entry.test(id)) add(id)
    },
  }
}
