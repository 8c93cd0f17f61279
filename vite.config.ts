import react from '@vitejs/plugin-react'
import { defineConfig } from 'vitest/config'
import manifest from './package.json' with { type: 'json' }
import { firstScreens } from './scripts/firstScreens.ts'

export default defineConfig({
  plugins: [
    react(),
    firstScreens({
      start: /\/src\/(main|features\/auth\/LandingPage)\.tsx$/,
      member: /\/src\/(app\/teamPart\.ts|app\/home\/HomePage\.tsx|features\/feed\/FeedPage\.tsx)$/,
    }),
  ],
  define: { __APP_VERSION__: JSON.stringify(manifest.version) },
  build: {
    outDir: 'dist/app',
    emptyOutDir: true,
    target: 'es2022',
    // In kB before compression; `npm run measure` watches what goes over the wire.
    chunkSizeWarningLimit: 1000,
  },
  css: { modules: { localsConvention: 'camelCaseOnly' } },
  test: {
    include: ['{src,backend}/**/*.test.{ts,tsx}'],
    setupFiles: ['src/testing/setup.ts'],
    // A file that draws says so in its first line: `// @vitest-environment jsdom`
    environment: 'node',
    // A busy machine takes its time to load the whole app.
    testTimeout: 20_000,
    css: { modules: { classNameStrategy: 'non-scoped' } },
  },
})
