import { join } from 'node:path'
import react from '@vitejs/plugin-react'
import { build, type ConfigEnv, type Plugin } from 'vite'
import { defineConfig } from 'vitest/config'
import manifest from './package.json' with { type: 'json' }

/** Lets the app read what describes messages when it first needs that, see `src/gateway/descriptions.ts`. */
const describeLater: Plugin = {
  name: 'describe-later',
  enforce: 'pre',
  apply: isAppBuild,
  resolveId: (source, importer = '') =>
    source.includes('/codegenv2') && isGenerated(importer)
      ? join(import.meta.dirname, 'src/gateway/descriptions.ts')
      : undefined,
  transform: (code, id) =>
    isGenerated(id)
      ? code.replace(/fileDesc\("([^"]*)"/, (_, base64) => `fileDesc(${JSON.stringify(atob(base64))}`)
      : undefined,
}

function isAppBuild(_: unknown, { command, isSsrBuild }: ConfigEnv) {
  return command === 'build' && !isSsrBuild
}

const isGenerated = (id: string) => /_pb\.[jt]s$/.test(id)

/**
 * Draws Material UI's icons with the app's own `SvgIcon`: pages have dozens of them, and Material UI works out styles for
 * each one while somebody waits or scrolls.
 */
const drawLightly: Plugin = {
  name: 'draw-lightly',
  enforce: 'pre',
  resolveId(source, importer = '') {
    const isIcon = !importer.includes('/node_modules/') || importer.includes('/@mui/icons-material/')
    return source === '@mui/material/SvgIcon' && isIcon
      ? join(import.meta.dirname, 'src/design/light/SvgIcon.tsx')
      : undefined
  },
}

/**
 * A small script of its own runs before all others, and starts the app: it shows a member what they saw last, and lets
 * their code come beside that of the first screen, not after it. See `src/app/early.ts`.
 */
function beginEarly(): Plugin {
  let script = ''
  return {
    name: 'begin-early',
    apply: isAppBuild,
    enforce: 'pre',
    async generateBundle(_, bundle) {
      const memberFiles = Object.keys(bundle)
        .filter((name) => /\/member-[^/]+\.(js|css)$/.test(name))
        .map((name) => ({
          ...(name.endsWith('.css') ? { rel: 'stylesheet' } : { rel: 'preload', as: 'script' }),
          crossOrigin: '',
          href: `/${name}`,
        }))
      const built = await build({
        configFile: false,
        logLevel: 'error',
        define: { memberFiles: JSON.stringify(memberFiles) },
        build: {
          write: false,
          copyPublicDir: false,
          target: 'es2022',
          lib: { entry: join(import.meta.dirname, 'src/app/early.ts'), formats: ['iife'], name: 'early' },
        },
      })
      const [output] = [built].flat()
      const source = output && 'output' in output ? output.output[0].code : ''
      script = this.getFileName(this.emitFile({ type: 'asset', name: 'early.js', source }))
    },
    transformIndexHtml: {
      order: 'post',
      handler: (html) => ({
        html: html.replace(
          /<script type="module" crossorigin src="(.*)"><\/script>/,
          '<link id="app" rel="preload" as="script" crossorigin href="$1">',
        ),
        tags: [{ tag: 'script', attrs: { src: `/${script}` }, injectTo: 'body' }],
      }),
    },
  }
}

/** Chromium keeps a module's compiled code, but looks for it only when that was preloaded as a plain script. */
const useCompiled: Plugin = {
  name: 'use-compiled',
  apply: isAppBuild,
  transform: (code, id) =>
    id.endsWith('/preload-helper.js') ? code.replace("'modulepreload'", "'preload'") : undefined,
  transformIndexHtml: {
    order: 'post',
    handler: (html) => html.replaceAll('rel="modulepreload"', 'rel="preload" as="script"'),
  },
}

export default defineConfig({
  plugins: [react(), describeLater, drawLightly, beginEarly(), useCompiled],
  define: { __APP_VERSION__: JSON.stringify(manifest.version) },
  build: {
    outDir: 'dist/app',
    emptyOutDir: true,
    target: 'es2022',
    // Nearly all of what the app contains asks that its licence goes with every copy.
    license: { fileName: 'licenses.txt' },
    // In kB before compression; `npm run measure` watches what goes over the wire.
    chunkSizeWarningLimit: 1000,
    // What the app needs at once comes in one file for each first screen, with all that these modules import. By itself
    // the bundler makes a hundred small ones of it, because later pages share parts of it.
    rolldownOptions: {
      output: {
        codeSplitting: {
          groups: [
            { name: 'start', test: /\/src\/(main|features\/auth\/LandingPage)\.tsx$/, priority: 2 },
            {
              name: 'member',
              test: /\/src\/(app\/(memberFeatures|firstScreen)\.ts|features\/home\/HomePage\.tsx|features\/feed\/FeedPage\.tsx|design\/overlays\/HXTooltipOverlay\.tsx)$/,
              priority: 1,
            },
            // What pages share, which would otherwise be dozens of small files each. Only what draws charts stays by itself.
            { name: 'shared', test: /^(?!.*(chart|d3-))/i, minShareCount: 2 },
          ],
        },
      },
    },
  },
  css: { modules: { localsConvention: 'camelCaseOnly' } },
  test: {
    include: ['{src,backend}/**/*.test.{ts,tsx}'],
    setupFiles: ['src/testing/setup.ts'],
    // A file that draws says so in its first line: `// @vitest-environment jsdom`
    environment: 'node',
    // A busy machine takes its time to load the whole app.
    testTimeout: 60_000,
    css: { modules: { classNameStrategy: 'non-scoped' } },
  },
})
