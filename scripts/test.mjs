// Runs everything: the quick tests, then the journeys in a real browser, if there is one.
// `npm test -- WORD` runs the files whose path has the word in it.
import { spawnSync } from 'node:child_process'
import { mkdtempSync, readdirSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { buildIfNeeded } from './build.mjs'
import { findChromium } from './chromium.mjs'
import { ensureDependencies, root } from './dependencies.mjs'

ensureDependencies()
const words = process.argv.slice(2)
const results = mkdtempSync(join(tmpdir(), 'halvex-tests-'))
const total = { passed: 0, failed: 0 }

function run(tool, options, environment = {}) {
  const { status } = spawnSync(process.execPath, [join(root, 'node_modules', tool), ...options], {
    cwd: root,
    stdio: 'inherit',
    env: { ...process.env, ...environment },
  })
  return status === 0
}

/** A tool that fails without a failed test (a file that can't be read, say) still counts as one. */
function count(name, succeeded, passedAndFailed) {
  let [passed, failed] = [0, 0]
  try {
    ;[passed, failed] = passedAndFailed(JSON.parse(readFileSync(join(results, name), 'utf8')))
  } catch {}
  total.passed += passed
  total.failed += succeeded ? failed : Math.max(failed, 1)
}

const reporters = ['--reporter=default', '--reporter=./scripts/countReporter.mjs']
const quick = run('vitest/vitest.mjs', ['run', '--passWithNoTests', ...reporters, ...words], {
  COUNTS: join(results, 'quick.json'),
})
count('quick.json', quick, (counts) => counts)

const journeys = readdirSync(join(root, 'e2e'))
  .map((name) => `e2e/${name}`)
  .filter((path) => path.endsWith('.journey.ts'))
  .filter((path) => words.length === 0 || words.some((word) => path.includes(word)))
const chromium = findChromium()
if (journeys.length > 0 && chromium) {
  // Journeys run in the built app.
  await buildIfNeeded()
  const succeeded = run(
    '@playwright/test/cli.js',
    ['test', '--config=e2e', '--reporter=list,json', ...journeys],
    {
      CHROMIUM_PATH: chromium,
      PLAYWRIGHT_JSON_OUTPUT_NAME: join(results, 'journeys.json'),
    },
  )
  count('journeys.json', succeeded, ({ stats }) => [stats.expected + stats.flaky, stats.unexpected])
} else if (journeys.length > 0) {
  console.log(
    'No browser journeys: there is no Chromium. Install it (apt install chromium) or name it in CHROMIUM_PATH.',
  )
}

rmSync(results, { recursive: true })
console.log(`${total.passed} passed, ${total.failed} failed`)
process.exit(total.failed > 0 ? 1 : 0)
