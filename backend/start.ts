import { DataUnavailable } from './data/store'
import { demoAccounts, seedDemo } from './demo/demo'
import type { HttpHandler } from './http'
import { tidyUp } from './leftovers'
import { type Server, startServer } from './server'

/** Starts the back end as the environment sets it, with a demo team if it has nobody yet. */
export async function start(page: HttpHandler): Promise<Server> {
  const { PORT = '4300', DATA_DIR = '.data', DELAY = '0' } = process.env
  try {
    const server = await startServer({
      port: Number(PORT),
      dataFolder: DATA_DIR === 'memory' ? undefined : DATA_DIR,
      delay: Number(DELAY),
      page,
      prepare: seedDemo,
    })
    const { backend } = server
    tidyUp(backend).catch(console.error)
    return server
  } catch (error) {
    if (error instanceof DataUnavailable)
      console.error(`${error.message} DATA_DIR=.data2 npm start takes another folder.`)
    else if ((error as NodeJS.ErrnoException).code === 'EADDRINUSE')
      console.error(`Port ${PORT} is taken. PORT=4301 npm start takes another.`)
    else throw error
    process.exit(1)
  }
}

export const greeting = ({ address }: Server) => `Halvex runs at ${address}\n\n${demoAccounts}`
