import { writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { DataUnavailable } from './data/store'
import { demoAccounts, seedDemo } from './demo/demo'
import type { HttpHandler } from './http'
import { tidyUp } from './leftovers'
import { type Server, startServer } from './server'

/** Starts the back end as the environment sets it, with a demo team if it has nobody yet. */
export async function start(page: HttpHandler): Promise<Server> {
  const { PORT = '4300', DATA_DIR = '.data' } = process.env
  const dataFolder = DATA_DIR === 'memory' ? undefined : DATA_DIR
  try {
    const server = await startServer({
      port: Number(PORT),
      dataFolder,
      page,
      prepare: seedDemo,
    })
    const { address, backend } = server
    // For whoever starts it once more: see scripts/running.mjs.
    if (dataFolder) writeFileSync(join(dataFolder, 'address'), address)
    tidyUp(backend).catch(console.error)
    return server
  } catch (error) {
    const isTaken = (error as NodeJS.ErrnoException).code === 'EADDRINUSE'
    if (!isTaken && !(error instanceof DataUnavailable)) throw error
    console.error(isTaken ? `Port ${PORT} is taken.` : (error as Error).message)
    console.error('PORT=4301 DATA_DIR=.data2 npm start takes another port and folder.')
    process.exit(1)
  }
}

export const greeting = ({ address }: Server) => `Halvex runs at ${address}\n\n${demoAccounts}`
