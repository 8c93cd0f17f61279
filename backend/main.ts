import { join } from 'node:path'
import { setFlagsFromString } from 'node:v8'
import { greeting, start } from './start'
import { staticFiles } from './staticFiles'

// Collects garbage sooner than Node would by itself: a large team's back end then lives in half of the memory.
setFlagsFromString('--heap-growing-percent=25')

console.log(greeting(await start(staticFiles(join(import.meta.dirname, '../app')))))
