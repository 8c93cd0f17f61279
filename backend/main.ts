import { join } from 'node:path'
import { greeting, start } from './start'
import { staticFiles } from './staticFiles'

console.log(greeting(await start(staticFiles(join(import.meta.dirname, '../app')))))
