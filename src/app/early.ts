import { nextFrame } from '../lib/nextFrame'
import { rememberedId } from '../platform/identity/rememberedUser'
import { createLocalStore } from '../platform/localStore'
import { openLastScreen } from './lastScreenBox'
import { removePicture, showPicture } from './picture'

/** The files that a member's first screen needs besides those that the page itself names. */
declare const memberFiles: readonly Partial<HTMLLinkElement>[]

// This file runs before all other code, and starts it. People who were here before see at once what they saw last.
const isNamed = (file: unknown) => [...document.querySelectorAll('link')].some(({ href }) => href === file)
const kept = openLastScreen(createLocalStore(), isNamed).get()
const last = kept?.owner === rememberedId() ? kept : undefined
if (last)
  for (const file of memberFiles) document.head.append(Object.assign(document.createElement('link'), file))
// The picture is of the home page; other addresses open another one.
const isSeen = location.pathname === '/' && last?.picture && showPicture(last.picture)
// Without a frame in between, the browser would run the app's code first, and paint the picture then.
if (isSeen) void nextFrame().then(startApp)
else startApp()

function startApp() {
  const { href: src } = document.querySelector<HTMLLinkElement>('#app') ?? {}
  const script = Object.assign(document.createElement('script'), { type: 'module', src })
  // The picture goes when the app can't be loaded: nobody shall take it for the app.
  script.onerror = removePicture
  if (src) document.head.append(script)
}
