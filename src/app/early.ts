import { nextFrame } from '../lib/nextFrame'
import { rememberedId } from '../platform/identity/rememberedUser'
import { createLocalStore } from '../platform/localStore'
import { openLastScreen } from './lastScreenBox'
import { removePicture, showPicture } from './picture'

/** What a member's first screen needs besides the files that the page itself names. */
declare const memberFiles: readonly Partial<HTMLLinkElement>[]

// Runs before all other code, and starts it. Whoever was here before sees at once what they saw last.
const isNamed = (file: unknown) => [...document.querySelectorAll('link')].some(({ href }) => href === file)
const kept = openLastScreen(createLocalStore(), isNamed).get()
const last = kept?.owner === rememberedId() ? kept : undefined
if (last)
  for (const file of memberFiles) document.head.append(Object.assign(document.createElement('link'), file))
// Other addresses open another page.
const isSeen = location.pathname === '/' && last?.picture && showPicture(last.picture)
// The browser would run the app's code first, and paint then.
if (isSeen) void nextFrame().then(startApp)
else startApp()

function startApp() {
  const { href: src } = document.querySelector<HTMLLinkElement>('#app') ?? {}
  const script = Object.assign(document.createElement('script'), { type: 'module', src })
  // Nobody shall take it for the app.
  script.onerror = removePicture
  if (src) document.head.append(script)
}
