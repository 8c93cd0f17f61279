import type { Plugin } from 'vite'
import { preloadWay } from './compiledCode.ts'
import { isAppBuild } from './plugin.ts'

/**
 * Lets the members' code come beside that of the first screen, not after it, where the app will show what somebody saw last
 * (`src/app/lastScreen.ts`). It wins 0.2 s on a phone at the first start after an update. The page can't tell by itself, so
 * a small script does.
 */
export function memberFiles(): Plugin {
  let script = ''
  return {
    name: 'member-files',
    apply: isAppBuild,
    // Before the page is made, which names the script.
    enforce: 'pre',
    generateBundle(_, bundle) {
      const files = Object.keys(bundle).filter((name) => /\/member-[^/]+\.(js|css)$/.test(name))
      if (files.length < 2) throw new Error('The build finds no files for members any more')
      // A browser that blocks the storage says so with an error.
      const source = `try {
  if (localStorage.getItem('lastScreen/home'))
    for (const name of ${JSON.stringify(files)}) {
      const isStyle = name.endsWith('.css')
      const link = document.createElement('link')
      link.rel = isStyle ? 'stylesheet' : ${preloadWay}
      if (!isStyle) link.as = 'script'
      link.crossOrigin = ''
      link.href = '/' + name
      document.head.append(link)
    }
} catch {}`
      script = this.getFileName(this.emitFile({ type: 'asset', name: 'members.js', source }))
    },
    transformIndexHtml: () => [
      { tag: 'script', attrs: { async: true, src: `/${script}` }, injectTo: 'head' },
    ],
  }
}
