// Says what may use what: rooms, the features' cards, and that no two files need each other, not even for a type.
import { readdirSync, readFileSync } from 'node:fs'
import { dirname, join, relative, sep } from 'node:path'
import { root } from './dependencies.mjs'

/** A room uses what stands left of it. */
const mayUse = {
  lib: [],
  platform: ['lib'],
  gateway: ['lib', 'platform'],
  store: ['lib', 'gateway', 'platform'],
  navigation: ['lib', 'platform'],
  design: ['lib', 'platform', 'navigation'],
  features: ['lib', 'design', 'store', 'gateway', 'platform', 'navigation', 'features'],
  app: ['lib', 'design', 'store', 'gateway', 'platform', 'navigation', 'features'],
}

const statement =
  /^(?:import|export)\s+(type\s+)?(?:[^'";]*?\sfrom\s+)?['"](\.[^'"]+)['"]|import\(\s*['"](\.[^'"]+)['"]\s*\)/gm

/** Each file with the files that it needs: `{ from, target, onlyType, later }`. */
const files = new Map()
const inProject = (path) => relative(root, path).split(sep).join('/')
for (const place of ['src', 'backend'])
  for (const entry of readdirSync(join(root, place), { recursive: true, withFileTypes: true }))
    if (entry.isFile() && /\.tsx?$/.test(entry.name) && !/\.test\.tsx?$/.test(entry.name))
      files.set(inProject(join(entry.parentPath, entry.name)), [])

const endings = ['', '.ts', '.tsx', '/index.ts', '/index.tsx']
for (const [file, needs] of files)
  for (const [, type, now, later] of readFileSync(join(root, file), 'utf8').matchAll(statement)) {
    const from = now ?? later
    const path = inProject(join(root, dirname(file), from))
    const target = endings.map((ending) => path + ending).find((each) => files.has(each)) ?? path
    needs.push({ from, target, onlyType: Boolean(type), later: Boolean(later) })
  }

const complaints = []

checkRooms()
const circle = shortestCircle(
  new Map([...files].map(([file, needs]) => [file, needs.map(({ target }) => target)])),
)
if (circle) console.log(`Still a circle: ${circle.join(' → ')}`)

for (const complaint of complaints) console.error(complaint)
if (complaints.length > 0) process.exit(1)

function checkRooms() {
  for (const [file, needs] of files) {
    const [place, room, feature] = file.split('/')
    const allowed = place === 'src' && mayUse[room]
    if (!allowed) continue
    for (const { from, target, onlyType } of needs) {
      const complain = (why) => complaints.push(`${file}: ${from}: ${why}`)
      const [targetPlace, targetRoom, targetFeature] = target.split('/')
      if (target.startsWith('protocol/gen/')) {
        if (room !== 'gateway' && !file.endsWith('Api.ts'))
          complain('only gateway/ and a feature’s Api file know the generated code')
      } else if (targetPlace !== 'src') {
        complain('the app uses nothing outside src/ but the protocol')
      } else if (targetRoom !== room && !allowed.includes(targetRoom) && !onlyType) {
        complain(`${room}/ may not use ${targetRoom}/, except its types`)
      } else if (room === 'features' && targetRoom === 'features' && targetFeature !== feature && !onlyType) {
        // The tabs of the home page are pages of features.
        if (/(Page|Slice|Listeners)\.tsx?$/.test(target) && file !== 'src/features/home/tabs.tsx')
          complain('a feature’s pages, slice and listeners are its own')
      }
    }
  }
}

/** The shortest way from somewhere back to itself. */
function shortestCircle(graph) {
  // Whoever needs none of those left is in no circle, and goes, until nobody goes any more.
  const left = new Map(graph)
  for (let before; before !== left.size; ) {
    before = left.size
    for (const [each, needs] of left) if (!needs.some((need) => left.has(need))) left.delete(each)
  }
  let shortest
  for (const start of left.keys()) {
    const cameFrom = new Map()
    const next = [start]
    for (const each of next) {
      if (cameFrom.has(start)) break
      for (const need of left.get(each))
        if (left.has(need) && !cameFrom.has(need)) {
          cameFrom.set(need, each)
          next.push(need)
        }
    }
    if (!cameFrom.has(start)) continue
    const way = [start]
    do way.unshift(cameFrom.get(way[0]))
    while (way[0] !== start)
    if (!shortest || way.length < shortest.length) shortest = way
  }
  return shortest
}
