import { join } from 'node:path'
import { demoAccounts, seedDemo } from './demo/demo'
import { startServer } from './server'
import { staticFiles } from './staticFiles'

const { PORT = '4300', DATA_DIR = '.data', DELAY = '0' } = process.env

const { address, backend } = await startServer({
  port: Number(PORT),
  dataFolder: DATA_DIR === 'memory' ? undefined : DATA_DIR,
  delay: Number(DELAY),
  page: staticFiles(join(import.meta.dirname, '../app')),
}).catch((error: NodeJS.ErrnoException) => {
  if (error.code !== 'EADDRINUSE') throw error
  console.error(`Port ${PORT} is taken: is Halvex running already? PORT=4301 npm start takes another.`)
  process.exit(1)
})
await seedDemo(backend)

console.log(`Halvex runs at ${address}\n\n${demoAccounts}`)
