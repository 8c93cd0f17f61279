import type { Plugin } from 'vite'
import { isAppBuild, replaceAll } from './plugin.ts'

/**
 * How the page asks for a module before it needs it, as an expression.
 *
 * Chromium keeps the code that it has compiled from modules, but looks for it only when they were preloaded as plain
 * scripts. Where there is none, that costs it what it can compile while a module comes in. So the way depends on whether
 * the browser had the page already: then hardly anything of it was transferred.
 */
export const preloadWay =
  "(performance.getEntriesByType('navigation')[0]?.transferSize > 300 ? 'modulepreload' : 'preload')"

/** What the first screens need. Half of their functions run before they are seen. */
const firstFiles = ['drawing', 'libraries', 'start', 'member']

/**
 * Lets whoever comes back start with compiled code, and others compile it beside the page's own work. It wins 0.3 s on a
 * phone, at each start. What the page itself names is preloaded by the server, see `backend/staticFiles.ts`.
 */
export const compiledCode: Plugin = {
  name: 'compiled-code',
  apply: isAppBuild,
  transform: (code, id) =>
    id.endsWith('/preload-helper.js') ? replaceAll(code, /'modulepreload'/g, () => preloadWay) : undefined,
  generateBundle: {
    // The comment counts only in front of everything.
    order: 'post',
    handler(_, bundle) {
      const files = Object.values(bundle).filter((file) => file.type === 'chunk')
      for (const name of firstFiles) {
        const file = files.find((file) => file.name === name)
        if (!file) throw new Error(`The build finds no file ${name} any more`)
        // Has all its functions compiled at once, beside the page's own work, and kept. Of other files only those are kept
        // that run while it is loaded: not those that draw.
        file.code = `//# allFunctionsCalledOnLoad\n${file.code}`
      }
    },
  },
}
