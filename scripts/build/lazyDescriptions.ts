import { join } from 'node:path'
import type { Plugin } from 'vite'
import { isAppBuild, replaceAll } from './plugin.ts'

const descriptions = JSON.stringify(join(import.meta.dirname, '../../src/gateway/descriptions.ts'))

/**
 * Lets the app read what describes the protocol's messages when it first needs that, see `src/gateway/descriptions.ts`.
 * It wins a fifth of a second on a phone, at every start.
 */
export const lazyDescriptions: Plugin = {
  name: 'lazy-descriptions',
  enforce: 'pre',
  apply: isAppBuild,
  transform(code, id) {
    if (!/_pb\.[jt]s$/.test(id)) return undefined
    const changed = replaceAll(code, /"[^"]*\/codegenv2[^"]*"/g, () => descriptions)
    // The library describes descriptions themselves in another way.
    if (id.endsWith('/descriptor_pb.js')) return changed
    return replaceAll(changed, /(?<=fileDesc\()"([^"]*)"/, (_, base64 = '') => JSON.stringify(atob(base64)))
  },
}
