import { isSignedIn } from '../features/auth/authSelectors'
import { type HomeTab, SetTab } from '../features/home/home'
import { isRepeated } from '../lib/late'
import { onceAtATime } from '../lib/onceAtATime'
import type { Navigation } from '../navigation'
import { createLocalStore, isText } from '../platform/localStore'
import type { AppState } from '../store/state'
import type { AppStore, Guest } from '../store/types'

interface Renewing {
  readonly store: Pick<AppStore<Guest>, 'getState'>
  readonly navigation: Pick<Navigation, 'stack' | 'settled'>
}

/** Each window starts again by itself. */
const windowStore = createLocalStore(() => sessionStorage)
const wantedTab = windowStore.open('wantedTab', (value): value is HomeTab => isText(value))

async function startAgain({ store, navigation }: Renewing) {
  // A page has its address, but a tab has none.
  if (isSignedIn(store)) wantedTab.set(0, store.getState().home.tab)
  // A question that has just closed takes its step out of the history, which would call the reload off.
  await navigation.settled()
  window.location.reload()
}

/** Opens the tab for which the app has started again. */
export function returnToTab({ dispatch }: Pick<AppStore<Guest>, 'dispatch'>): void {
  const tab = wantedTab.get(0)
  wantedTab.delete(0)
  if (tab) dispatch(SetTab(tab))
}

/** Whether somebody has begun to write what a reload would take away. */
function isWriting({ store, navigation }: Renewing) {
  const { open, drawn } = navigation.stack
  // What stands on a page that is on its way out has been sent or given up.
  const leaving = drawn.filter(({ page }) => page.state !== 'open')
  const isLeaving = (field: Element) => leaving.some(({ page }) => page.element?.contains(field))
  const fields = document.querySelectorAll<HTMLInputElement>(':read-write:not([aria-hidden])')
  return (
    [...fields].some((field) => field.value && !isLeaving(field)) ||
    open.some(({ hasChanges }) => hasChanges) ||
    (isSignedIn(store) && hasDrafts(store.getState()))
  )
}

const hasDrafts = ({ messages, comments }: AppState) =>
  Object.keys({ ...messages.drafts, ...comments.drafts }).length > 0 || messages.info.media.length > 0

let isAsking = false

/** Whether the app may start again, for a page that needs it. Whoever is writing something decides. */
async function mayReload(app: Renewing, mustAsk = isWriting(app)) {
  if (!mustAsk) return true
  if (isAsking) return false
  isAsking = true
  try {
    const { showDestructiveDialog } = await import('../design/dialogs/NativeDialog')
    return await showDestructiveDialog({
      title: 'Reload Halvex?',
      message: 'This page needs it. What you have begun to write elsewhere will be lost.',
      label: 'Reload',
    })
  } finally {
    isAsking = false
  }
}

export async function reload(app: Renewing): Promise<void> {
  if (await mayReload(app)) await startAgain(app)
}

/**
 * A new build takes the place of the last one's files: an app that was open meanwhile can't load its other pages any more. So
 * it starts again, with the new build, as soon as it misses one.
 */
export function followBuilds(build: string, app: Renewing): void {
  const left = windowStore.open('leftBuild', isText)
  const { pathname } = new URL(build)

  async function isReplaced() {
    const page = await fetch('/', { cache: 'no-store' })
    return page.ok && !(await page.text()).includes(pathname)
  }
  // A file is tried twice.
  const look = onceAtATime(async (error: Error) => {
    if (!(await isReplaced().catch(() => false))) return
    // A cache on the way may keep the old build: then a reload would bring it again, and again.
    const mustAsk = left.get(0) === pathname || isWriting(app)
    if (mustAsk && isRepeated(error)) return
    if (!(await mayReload(app, mustAsk))) return
    left.set(0, pathname)
    await startAgain(app)
  })
  window.addEventListener('vite:preloadError', ({ payload }) => look(payload))
}
