import { join } from 'node:path'
import react from '@vitejs/plugin-react'
import { defineConfig } from 'vitest/config'
import manifest from './package.json' with { type: 'json' }
import { compiledCode } from './scripts/build/compiledCode.ts'
import { lazyDescriptions } from './scripts/build/lazyDescriptions.ts'
import { memberFiles } from './scripts/build/memberFiles.ts'

export default defineConfig({
  plugins: [react(), lazyDescriptions, memberFiles(), compiledCode],
  // Material UI's icons are drawn with the app's own `SvgIcon`: pages have dozens of them, and Material UI works out styles
  // for each one while somebody waits or scrolls.
  resolve: { alias: { '@mui/material/SvgIcon': join(import.meta.dirname, 'src/design/light/SvgIcon.tsx') } },
  define: { __APP_VERSION__: JSON.stringify(manifest.version) },
  build: {
    outDir: 'dist/app',
    emptyOutDir: true,
    target: 'es2022',
    // Nearly all of what the app contains asks that its licence goes with every copy.
    license: { fileName: 'licenses.txt' },
    // In kB before compression; `npm run measure` watches what goes over the wire.
    chunkSizeWarningLimit: 1000,
    // What a first screen needs at once comes in a few files, with all that the modules named here import. By itself the
    // bundler makes a hundred small ones of it, because later pages share parts of it.
    rolldownOptions: {
      checks: { ineffectiveDynamicImport: false },
      output: {
        codeSplitting: {
          groups: [
            // The libraries that draw, and all others. The browser compiles these files beside each other, and an update of
            // the app mostly leaves them as they are.
            {
              name: 'drawing',
              tags: ['$initial'],
              test: /node_modules\/(react|@mui|@emotion).*js$/,
              priority: 4,
            },
            { name: 'libraries', tags: ['$initial'], test: /node_modules.*js$/, priority: 3 },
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
    // Clocks that change, west of Greenwich: a date that takes the way through UTC is another one there.
    env: { TZ: 'America/New_York' },
    // A busy machine takes its time to load the whole app.
    testTimeout: 60_000,
    css: { modules: { classNameStrategy: 'non-scoped' } },
  },
})
