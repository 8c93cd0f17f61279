import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { join } from 'node:path'
import { createInterface } from 'node:readline'
import { test as base } from '@playwright/test'

export { expect } from '@playwright/test'

/** Every journey has a demo team of its own: what one changes, no other sees. */
export const test = base.extend<{ address: string }>({
  // biome-ignore lint/correctness/noEmptyPattern: the runner reads what a fixture needs from its pattern
  address: async ({}, use) => {
    const server = spawn(process.execPath, [join(import.meta.dirname, '../dist/backend/main.js')], {
      env: { ...process.env, PORT: '0', DATA_DIR: 'memory' },
      stdio: ['ignore', 'pipe', 'inherit'],
    })
    const lines = createInterface({ input: server.stdout })
    const [line] = (await once(lines, 'line')) as [string]
    await use(/http:\S+/.exec(line)?.[0] ?? '')
    server.kill()
  },
  baseURL: ({ address }, use) => use(address),
})
