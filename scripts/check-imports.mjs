// Imports run one way: a room may use what stands left of it, and only types may look up.
import { readdirSync, readFileSync } from 'node:fs'
import { dirname, join, relative, sep } from 'node:path'
import { root } from './dependencies.mjs'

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
const generated = /(^|\/)protocol\/gen\//
/** Pages that another feature draws within its own: the open chat lies in the tab of the chats. */
const shared = ['src/features/messages/ChatMessagesPage']
const statement =
  /^(?:import|export)\s+(type\s+)?(?:[^'";]*?\sfrom\s+)?['"](\.[^'"]+)['"]|import\(\s*['"](\.[^'"]+)['"]\s*\)/gm

const complaints = []
for (const entry of readdirSync(join(root, 'src'), { recursive: true, withFileTypes: true })) {
  if (!entry.isFile() || !/\.tsx?$/.test(entry.name) || /\.test\.tsx?$/.test(entry.name)) continue
  const path = join(entry.parentPath, entry.name)
  const file = relative(root, path).split(sep).join('/')
  const [, room, feature] = file.split('/')
  const allowed = mayUse[room]
  if (!allowed) continue
  for (const [, onlyType, from, lazy] of readFileSync(path, 'utf8').matchAll(statement)) {
    const target = relative(root, join(dirname(path), from ?? lazy))
      .split(sep)
      .join('/')
    const complain = (why) => complaints.push(`${file}: ${from ?? lazy}: ${why}`)
    if (generated.test(target)) {
      const speaksProtocol = room === 'gateway' || /Api\.ts$/.test(entry.name)
      if (!speaksProtocol) complain('only gateway/ and a feature’s Api file know the generated code')
      continue
    }
    const [src, targetRoom, targetFeature] = target.split('/')
    if (src !== 'src') {
      complain('the app uses nothing outside src/ but the protocol')
    } else if (targetRoom !== room && !allowed.includes(targetRoom) && !onlyType) {
      complain(`${room}/ may not use ${targetRoom}/, except its types`)
    } else if (room === 'features' && targetRoom === 'features' && targetFeature !== feature && !onlyType) {
      if (/Page$|Slice$|Listeners$/.test(target) && !shared.includes(target))
        complain('a feature’s pages, slice and listeners are its own')
    }
  }
}
for (const complaint of complaints) console.error(complaint)
if (complaints.length > 0) process.exit(1)
