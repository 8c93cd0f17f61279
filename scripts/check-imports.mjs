// Says what may use what, so that everything can be read from the bottom up: rooms, features, and single files.
import { readdirSync, readFileSync } from 'node:fs'
import { dirname, join, relative, sep } from 'node:path'
import { root } from './dependencies.mjs'

/** What each room of src/ may use. */
const mayUse = {
  lib: [],
  platform: ['lib'],
  gateway: ['lib', 'platform'],
  store: ['lib', 'gateway', 'platform', 'navigation'],
  navigation: ['lib', 'platform'],
  design: ['lib', 'platform', 'navigation'],
  features: ['lib', 'design', 'store', 'gateway', 'platform', 'navigation'],
  app: ['lib', 'design', 'store', 'gateway', 'platform', 'navigation', 'features'],
}
/** These features are one subject, and know each other. */
const people = ['auth', 'groups', 'links', 'memberships', 'squads', 'users']

const isCard = (file) => /^src\/features\/.*Feature\.ts$/.test(file)
const isRoute = (file) => file.endsWith('Routes.ts')
/** A part, or what leads to one: a route, or the hooks of the store. */
const isDrawing = (file) =>
  /^src\/features\/.*\.tsx$/.test(file) || isRoute(file) || file === 'src/store/hooks.ts'

const complaints = []
const files = readImports()
const drawn = findDrawn()
checkRooms()
checkBackend()
checkCards()
checkStoreys()
checkFiles()

for (const complaint of complaints) console.error(complaint)
if (complaints.length > 0) process.exit(1)

/** Every file with those that it needs: `later` when it fetches one only when it is wanted. */
function readImports() {
  const statement =
    /^(?:import|export)\s+(?:[^'";]*?\sfrom\s+)?['"](\.[^'"]+)['"]|import\(\s*['"](\.[^'"]+)['"]\s*\)/gm
  const inProject = (path) => relative(root, path).split(sep).join('/')
  const found = new Map()
  for (const place of ['src', 'backend'])
    for (const entry of readdirSync(join(root, place), { recursive: true, withFileTypes: true }))
      if (entry.isFile() && /(?<!\.test)\.tsx?$/.test(entry.name))
        found.set(inProject(join(entry.parentPath, entry.name)), [])

  for (const [file, needs] of found)
    for (const [, now, later] of readFileSync(join(root, file), 'utf8').matchAll(statement)) {
      const path = inProject(join(root, dirname(file), now ?? later))
      const ending = ['', '.ts', '.tsx', '/index.ts'].find((each) => found.has(path + each))
      needs.push({ target: path + (ending ?? ''), later: Boolean(later) })
    }
  return found
}

function checkRooms() {
  for (const [file, needs] of files)
    for (const { target } of needs) {
      const objection = objectionTo(target, file)
      if (objection) complaints.push(`${file} uses ${target}: ${objection}`)
    }
}

/** Why a file of a room may not use another one; nothing if it may. */
function objectionTo(target, file) {
  const [place, room, feature] = file.split('/')
  const [targetPlace, targetRoom, targetFeature] = target.split('/')
  const allowed = place === 'src' && mayUse[room]
  if (!allowed) return
  if (target.startsWith('protocol/gen/')) {
    if (room === 'gateway' || file.endsWith('Api.ts')) return
    return 'only gateway/ and a feature’s Api file know the generated code'
  }
  if (targetPlace !== 'src') return 'the app uses nothing outside src/ but the protocol'
  if (targetRoom !== room)
    return allowed.includes(targetRoom) ? undefined : `${room}/ may not use ${targetRoom}/`
  const isOwn = room !== 'features' || targetFeature === feature
  // The tabs of the home page are pages of features.
  if (!isOwn && /(Page|Slice|Listeners)\.tsx?$/.test(target) && file !== 'src/features/home/tabs.tsx')
    return 'a feature’s pages, slice and listeners are its own'
}

/**
 * The back end reads the protocol by itself: if it took the app's reading, a mistake there would cancel itself out in the
 * tests between both. What both go by are rules on plain values, in lib/.
 */
function checkBackend() {
  for (const [file, needs] of files)
    if (file.startsWith('backend/'))
      for (const { target } of needs)
        if (target.startsWith('src/') && !/^src\/(lib|design\/pictures)\//.test(target))
          complaints.push(`${file} uses ${target}: of the app, the back end uses lib/ and pictures`)
}

/** A feature's card is for the app alone, which takes every one. What it brings along, but for its pages, draws nothing. */
function checkCards() {
  const taken = new Set()
  for (const [file, needs] of files)
    for (const { target } of needs) {
      if (!isCard(target)) continue
      taken.add(target)
      if (!file.startsWith('src/app/')) complaints.push(`${file} uses ${target}: only the app takes a card`)
    }
  const brought = new Set([...files.keys()].filter(isCard))
  for (const card of brought)
    if (!taken.has(card)) complaints.push(`${card}: no list in src/app/ has this card`)
  for (const file of brought)
    for (const { target, later } of files.get(file) ?? []) {
      if (later || (isCard(file) && isRoute(target))) continue
      if (isDrawing(target)) complaints.push(`${file} uses ${target}: a card brings nothing along that draws`)
      else brought.add(target)
    }
}

/** The files in which features draw, or use one that does. The others hold what they know. */
function findDrawn() {
  const found = new Set()
  for (let before; before !== found.size; ) {
    before = found.size
    for (const [file, needs] of files)
      if (file.startsWith('src/features/') && !isCard(file) && !isRoute(file))
        if (isDrawing(file) || needs.some(({ target }) => isDrawing(target) || found.has(target)))
          found.add(file)
  }
  return found
}

/** Features use each other in one direction: in what they know, and above it in what they draw. */
function checkStoreys() {
  for (const storey of ['know', 'draw']) {
    const features = new Map()
    const examples = new Map()
    const featureOf = (file) => {
      if (!file.startsWith('src/features/') || isCard(file) || isRoute(file)) return undefined
      if (drawn.has(file) !== (storey === 'draw')) return undefined
      const [, , feature] = file.split('/')
      return storey === 'know' && people.includes(feature) ? 'people' : feature
    }
    for (const [file, needs] of files) {
      const feature = featureOf(file)
      if (!feature) continue
      if (!features.has(feature)) features.set(feature, [])
      for (const { target } of needs) {
        const other = featureOf(target)
        if (!other || other === feature) continue
        features.get(feature).push({ target: other })
        examples.set(`${feature} ${other}`, `${file} uses ${target}`)
      }
    }
    const circle = shortestCircle(features)
    if (!circle) continue
    const steps = circle.slice(1).map((feature, index) => examples.get(`${circle[index]} ${feature}`))
    complaints.push(`In what they ${storey}, these features need each other:\n  ${steps.join('\n  ')}`)
  }
}

function checkFiles() {
  const circle = shortestCircle(files)
  if (circle) complaints.push(`These files need each other, if only for a type:\n  ${circle.join('\n  → ')}`)
}

/** The shortest way from somewhere back to itself. */
function shortestCircle(graph) {
  // Files that need none of those left are in no circle, and go, until no more of them go.
  const left = new Map(graph)
  for (let before; before !== left.size; ) {
    before = left.size
    for (const [each, needs] of left) if (!needs.some(({ target }) => left.has(target))) left.delete(each)
  }
  let shortest
  for (const start of left.keys()) {
    const cameFrom = new Map()
    const reached = [start]
    for (const each of reached)
      for (const { target } of left.get(each)) {
        if (!left.has(target) || cameFrom.has(target)) continue
        cameFrom.set(target, each)
        reached.push(target)
      }
    if (!cameFrom.has(start)) continue
    const way = [start]
    do way.unshift(cameFrom.get(way[0]))
    while (way[0] !== start)
    if (!shortest || way.length < shortest.length) shortest = way
  }
  return shortest
}
