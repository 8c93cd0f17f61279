import react from '@vitejs/plugin-react'
import { defineConfig } from 'vitest/config'
import manifest from './package.json' with { type: 'json' }
import { firstScreen } from './scripts/firstScreen'

export default defineConfig({
  plugins: [react(), firstScreen(/\/src\/main\.tsx$/)],
  define: { __APP_VERSION__: JSON.stringify(manifest.version) },
  build: { outDir: 'dist/app', emptyOutDir: true, target: 'es2022' },
  css: { modules: { localsConvention: 'camelCaseOnly' } },
  test: {
    include: ['{src,backend}/**/*.test.{ts,tsx}'],
    setupFiles: ['src/testing/setup.ts'],
    // A file that draws says so in its first line: `// @vitest-environment jsdom`
    environment: 'node',
    css: { modules: { classNameStrategy: 'non-scoped' } },
  },
})
