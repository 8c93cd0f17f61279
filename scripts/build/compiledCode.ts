import type { Plugin } from 'vite'
import { isAppBuild, replaceAll } from './plugin.ts'

/**
 * Lets Chromium use the code that it compiled at an earlier start: it keeps that of modules, too, but looks for it only
 * when they were preloaded as plain scripts. It wins 0.3 s on a phone for whoever comes back.
 */
export const compiledCode: Plugin = {
  name: 'compiled-code',
  apply: isAppBuild,
  transform: (code, id) =>
    id.endsWith('/preload-helper.js') ? replaceAll(code, /'modulepreload'/g, () => "'preload'") : undefined,
  transformIndexHtml: {
    order: 'post',
    handler: (html) => replaceAll(html, /rel="modulepreload"/g, () => 'rel="preload" as="script"'),
  },
}
