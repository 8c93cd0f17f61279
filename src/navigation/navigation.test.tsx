// @vitest-environment jsdom
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { type ReactNode, useEffect, useState } from 'react'
import { beforeEach, expect, test, vi } from 'vitest'
import {
  type Guard,
  type GuardContext,
  KnownPages,
  Navigation,
  NavigationView,
  type NoArgs,
  Page,
  type Route,
  route,
  useLayer,
  useLeaveGuard,
  useOnShow,
  usePage,
} from './index'
import { guardTaps } from './taps'

const HomeRoute = route('HomeRoute', { path: '/' })
const onShow = vi.fn()
const onStart = vi.fn()
function HomePage() {
  useEffect(onStart, [])
  const [isOpen, setOpen] = useState(false)
  useLayer(isOpen, () => setOpen(false))
  useOnShow(onShow)
  return (
    <>
      <h1>Home</h1>
      <input aria-label="Note" />
      <button type="button" onClick={() => setOpen(true)}>
        More
      </button>
      {isOpen && <div role="dialog">Menu</div>}
    </>
  )
}

const ProfileRoute = route<{ userId: number }, string>('ProfileRoute', { path: '/profile/:userId' })
function ProfilePage({ userId }: { userId: number }) {
  const { close } = usePage(ProfileRoute)
  return (
    <>
      <h1>Profile {userId}</h1>
      <button type="button" onClick={() => close('picked')}>
        Pick
      </button>
    </>
  )
}

interface Asking {
  onResult: (goOn: boolean) => void
}
const LandingRoute = route<Asking>('LandingRoute')
const LandingPage = ({ onResult }: Asking) => (
  <>
    <h1>Landing</h1>
    <button type="button" onClick={() => onResult(true)}>
      Sign in
    </button>
    <button type="button" onClick={() => onResult(false)}>
      Not now
    </button>
  </>
)

let known: KnownPages
function opens<Args, Result>(to: Route<Args, Result>, Component: (props: Args) => ReactNode) {
  known.add([new Page(to, async () => ({ default: Component }))])
  return to
}
const text = (name: string, guards: readonly Guard[] = []) =>
  opens(route<NoArgs>(name, { guards }), () => <h1>{name}</h1>)

const landingFirst: Guard = ({ first }) => first(LandingRoute, (onResult) => ({ onResult }))

function start(home = opens(HomeRoute, HomePage)) {
  const onChange = vi.fn()
  const onError = vi.fn()
  const navigation = new Navigation({
    home,
    pages: known,
    context: {} as GuardContext,
    onChange,
    onError,
  })
  draw(navigation)
  return { navigation, onChange, onError }
}

const draw = (navigation: Navigation) =>
  render(
    <NavigationView
      navigation={navigation}
      loading={<p>Loading</p>}
      failed={(again) => (
        <button type="button" onClick={again}>
          Try again
        </button>
      )}
    />,
  )

const page = (name: string) => screen.findByRole('heading', { name })
/** The browser tells of a change of its history a little later. */
const settled = () => act(() => new Promise((resolve) => setTimeout(resolve, 60)))
const browserBack = async () => {
  window.history.back()
  await settled()
}

beforeEach(async () => {
  // What the test before has closed may still be going back.
  await settled()
  window.history.replaceState(null, '', '/')
  known = new KnownPages()
  opens(ProfileRoute, ProfilePage)
  opens(LandingRoute, LandingPage)
})

test('a covered page keeps its text, its focus and its place below, and hears of its return', async () => {
  onShow.mockClear()
  const { navigation } = start()
  await page('Home')
  await userEvent.type(screen.getByLabelText('Note'), 'half a sent')
  await act(async () => void navigation.push(ProfileRoute, { userId: 12 }))
  await page('Profile 12')
  expect(screen.queryByRole('heading', { name: 'Home' })).toBeNull()
  await settled()
  expect(window.location.pathname).toBe('/profile/12')
  const returnToFront = () => document.dispatchEvent(new Event('visibilitychange'))
  returnToFront()
  expect(onShow).toHaveBeenCalledTimes(1)

  await browserBack()
  await page('Home')
  expect(window.location.pathname).toBe('/')
  expect(screen.getByLabelText('Note')).toHaveProperty('value', 'half a sent')
  expect(document.activeElement).toBe(screen.getByLabelText('Note'))
  expect(onShow).toHaveBeenCalledTimes(2)
  returnToFront()
  expect(onShow).toHaveBeenCalledTimes(3)
})

test('a page gives its result to whoever opened it', async () => {
  const { navigation, onChange } = start()
  await page('Home')
  const picked = navigation.push(ProfileRoute, { userId: 1 })
  await userEvent.click(await screen.findByText('Pick'))
  expect(await picked).toBe('picked')

  const dismissed = navigation.push(ProfileRoute, { userId: 2 })
  await page('Profile 2')
  await userEvent.keyboard('{Escape}')
  expect(await dismissed).toBeUndefined()
  expect(onChange.mock.calls.flat()).toEqual([
    'HomeRoute',
    'ProfileRoute',
    'HomeRoute',
    'ProfileRoute',
    'HomeRoute',
  ])
})

test('guards wait, refuse, fail and are overtaken: every navigation ends', async () => {
  const { navigation, onError } = start()
  await page('Home')
  let decide: (mayOpen: boolean) => void = () => undefined
  const waiting = text('Waiting', [() => new Promise<boolean>((resolve) => (decide = resolve))])

  const allowed = navigation.replace(waiting)
  decide(true)
  expect(await allowed).toBe(true)
  await page('Waiting')

  const refused = navigation.push(waiting)
  decide(false)
  expect(await refused).toBeUndefined()

  const broken = text('Broken', [() => Promise.reject(new Error('no way'))])
  expect(await navigation.push(broken)).toBeUndefined()
  expect(onError).toHaveBeenCalledOnce()

  const overtaken = navigation.push(waiting)
  await act(async () => void navigation.push(ProfileRoute, { userId: 3 }))
  expect(await overtaken).toBeUndefined()
  decide(true)
  await settled()
  await page('Profile 3')
  expect(navigation.stack.open).toHaveLength(2)
})

test('a guard puts another page first, at the start and later', async () => {
  let isSignedIn = false
  const signIn: Guard = async (visit) => {
    const goOn = isSignedIn || (await landingFirst(visit))
    opens(home, HomePage) // as features do that come with the sign-in
    return goOn
  }
  const home = { ...HomeRoute, guards: [signIn] }
  const { navigation } = start(home)
  await page('Landing')
  expect(navigation.back()).toBe(false)

  await userEvent.click(screen.getByText('Not now'))
  await settled()
  await userEvent.click(await screen.findByText('Sign in'))
  await page('Home')
  expect(navigation.stack.open).toHaveLength(1)
  isSignedIn = true

  const secret = text('Secret', [landingFirst])
  const declined = navigation.push(secret)
  await userEvent.click(await screen.findByText('Not now'))
  expect(await declined).toBeUndefined()
  await page('Home')

  void navigation.push(secret)
  await userEvent.click(await screen.findByText('Sign in'))
  await page('Secret')
  expect(navigation.stack.open.map(({ route: { name } }) => name)).toEqual(['HomeRoute', 'Secret'])
})

test('a page put first may give its place, and its result, to another', async () => {
  const { navigation } = start()
  await page('Home')
  const invite = opens(route<Asking>('Invite'), ({ onResult }) => (
    <button type="button" onClick={() => void navigation.replace(LandingRoute, { onResult })}>
      Close invitation
    </button>
  ))
  void navigation.push(text('Secret', [({ first }) => first(invite, (onResult) => ({ onResult }))]))
  await userEvent.click(await screen.findByText('Close invitation'))
  await userEvent.click(await screen.findByText('Sign in'))
  await page('Secret')
  expect(navigation.stack.open).toHaveLength(2)
})

test('back closes the dialog, then the page; one that closed by itself leaves nothing behind', async () => {
  const { navigation } = start(text('Bottom'))
  await page('Bottom')
  await act(async () => void navigation.push(opens(HomeRoute, HomePage)))
  await userEvent.click(await screen.findByText('More'))
  await settled()
  await browserBack()
  expect(screen.queryByRole('dialog')).toBeNull()
  await page('Home')

  await userEvent.click(screen.getByText('More'))
  await settled()
  await userEvent.keyboard('{Escape}')
  await settled()
  await browserBack()
  await page('Bottom')
})

test('a page with changes is asked before it closes', async () => {
  const { navigation } = start()
  await page('Home')
  let mayLeave = false
  const form = opens(route('FormRoute'), () => {
    useLeaveGuard(async () => mayLeave)
    return <h1>Form</h1>
  })
  await act(async () => void navigation.push(form))
  await page('Form')
  await settled()
  await browserBack()
  await page('Form')
  expect(window.location.pathname).toBe('/form-route')
  mayLeave = true
  await browserBack()
  await page('Home')
})

test('pages on the way to the first one are asked from the top, and returning to one stacks it above them', async () => {
  const { navigation } = start()
  await page('Home')
  const asked: string[] = []
  const form = (name: string, mayLeave: () => boolean | Promise<boolean>) =>
    opens(route(name), () => {
      useLeaveGuard(() => {
        asked.push(name)
        return mayLeave()
      })
      return <h1>{name}</h1>
    })
  let isDiscarded = false
  const post = form('Post', async () => isDiscarded)
  const event = form('Event', () => true)
  const open = async (...routes: Route<NoArgs>[]) => {
    for (const to of routes) {
      await act(async () => void navigation.push(to))
      await page(to.name)
    }
  }
  await open(post, text('Chat'), event)
  expect(await act(() => navigation.toFirstPage())).toBe(false)
  await page('Post')
  expect(asked.splice(0)).toEqual(['Event', 'Post'])

  await open(event)
  await act(async () => void navigation.returnTo(ProfileRoute, { userId: 1 }))
  await act(async () => void navigation.returnTo(post))
  expect(navigation.stack.open.map(({ route: { name } }) => name).slice(1)).toEqual([
    'Post',
    'Event',
    'ProfileRoute',
    'Post',
  ])
  isDiscarded = true
  expect(await act(() => navigation.toFirstPage())).toBe(true)
  await page('Home')
  expect(asked).toEqual(['Post', 'Event', 'Post'])
})

test('returns to the page that exists', async () => {
  const { navigation } = start()
  await page('Home')
  await act(async () => {
    void navigation.push(ProfileRoute, { userId: 1 })
    void navigation.push(text('Other'))
    await navigation.returnTo(ProfileRoute, { userId: 1 })
  })
  expect(navigation.stack.open.map(({ args }) => args)).toEqual([{}, { userId: 1 }])
  await act(async () => void (await navigation.returnTo(ProfileRoute, { userId: 2 })))
  expect(navigation.stack.open.map(({ args }) => args)).toEqual([{}, { userId: 2 }])
})

test.each([
  ['/profile/12', 'Profile 12', '/profile/12'],
  ['/profile/%E0%A4%A', 'Home', '/'],
  ['/profile/12)', 'Home', '/'],
  ['/form-route', 'Home', '/'],
  ['/nowhere/at/all', 'Home', '/'],
])('started at %s it shows %s', async (address, name, path) => {
  window.history.replaceState(null, '', address)
  const { navigation } = start()
  await page(name)
  await settled()
  expect(window.location.pathname).toBe(path)
  expect(navigation.stack.open[0]?.route.name).toBe('HomeRoute')
})

test('the first page stays out of sight while the guard of the one in the address thinks', async () => {
  window.history.replaceState(null, '', '/board')
  let decide: (mayOpen: boolean) => void = () => undefined
  const guard: Guard = () => new Promise<boolean>((resolve) => (decide = resolve))
  opens(route<NoArgs>('Board', { path: '/board', guards: [guard] }), () => <h1>Board</h1>)
  const { navigation } = start()
  await waitFor(() => expect(navigation.stack.open).toHaveLength(1))
  await settled()
  screen.getByText('Loading')
  await act(async () => decide(true))
  await page('Board')
  expect(screen.queryByText('Loading')).toBeNull()
})

test('whoever taps sees after a while that the page is coming, and “back” calls it off', async () => {
  let decide: (mayOpen: boolean) => void = () => undefined
  const board = text('Board', [() => new Promise<boolean>((resolve) => (decide = resolve))])
  const { navigation } = start()
  await page('Home')
  void navigation.push(board)
  await screen.findByText('Loading')
  await act(async () => void navigation.back())
  expect(screen.queryByText('Loading')).toBeNull()

  void navigation.push(board)
  await screen.findByText('Loading')
  await act(async () => decide(true))
  await page('Board')
  expect(screen.queryByText('Loading')).toBeNull()
})

test('the first page begins its work below the one in the address, also when its code comes later', async () => {
  window.history.replaceState(null, '', '/profile/12')
  onStart.mockClear()
  let arrive = () => {}
  const code = new Promise<{ default: typeof HomePage }>((resolve) => {
    arrive = () => resolve({ default: HomePage })
  })
  known.add([new Page(HomeRoute, () => code)])
  start(HomeRoute)
  await page('Profile 12')
  await settled()
  await act(async () => arrive())
  expect(onStart).toHaveBeenCalledOnce()
  await page('Profile 12')
})

test('the history of the browser follows pages that were open before they are drawn', async () => {
  window.history.replaceState({ depth: 0, isPage: true }, '', '/form-route')
  opens(HomeRoute, HomePage)
  const navigation = new Navigation({ home: HomeRoute, pages: known, context: {} as GuardContext })
  await navigation.start()
  draw(navigation)
  await page('Home')
  await settled()
  expect(window.location.pathname).toBe('/')
})

test('a start doesn’t wait long for the code of the page in the address', async () => {
  window.history.replaceState(null, '', '/profile/12')
  opens(HomeRoute, HomePage)
  known.add([new Page(ProfileRoute, () => new Promise(() => {}))])
  const navigation = new Navigation({ home: HomeRoute, pages: known, context: {} as GuardContext })
  await navigation.start()
  await act(async () => void draw(navigation))
  await screen.findByText('Loading')
})

test('a page whose code did not load can be tried again, and is as soon as the line is back', async () => {
  const { navigation } = start()
  await page('Home')
  const fetchPage = vi.fn(async () => ({ default: () => <h1>Late</h1> }))
  fetchPage.mockRejectedValue(new Error('offline'))
  const late = route('LateRoute')
  known.add([new Page(late, fetchPage)])
  await act(async () => void navigation.push(late))
  await userEvent.click(await screen.findByText('Try again'))
  await screen.findByText('Try again')
  fetchPage.mockReset()
  window.dispatchEvent(new Event('online'))
  await waitFor(() => page('Late'))
})

test('a refused start can be tried again, shows that it is, and leads where the address says', async () => {
  window.history.replaceState(null, '', '/profile/12')
  let decide: (mayOpen: boolean) => void = () => undefined
  const home = { ...HomeRoute, guards: [() => new Promise<boolean>((resolve) => (decide = resolve))] }
  start(opens(home, HomePage))
  await screen.findByText('Loading')
  await act(async () => decide(false))
  await userEvent.click(await screen.findByText('Try again'))
  await screen.findByText('Loading')
  await act(async () => decide(true))
  await page('Profile 12')
})

test.each([
  { taps: 'two quick taps', at: [0, 60], opens: 20, counts: false },
  { taps: 'the fourth of four', at: [0, 250, 500, 750], opens: 20, counts: false },
  { taps: 'a tap as something opens late', at: [0, 900], opens: 700, counts: false },
  { taps: 'a tap on what was seen', at: [0, 400], opens: 20, counts: true },
  { taps: 'a quick tap in another place', at: [0, 200], x: 64, opens: 20, counts: true },
  { taps: 'a tap somewhere as something opens by itself', at: [0, 5000], x: 64, opens: 4900, counts: false },
])('$taps: counts $counts', ({ at, x = 0, opens, counts }) => {
  const start = 10_000
  const clock = vi.spyOn(performance, 'now')
  const stop = guardTaps(() => start + opens)
  const tap = (after: number, clientX: number) => {
    clock.mockReturnValue(start + after)
    window.dispatchEvent(new PointerEvent('pointerdown', { clientX, pointerType: 'touch' }))
    return fireEvent.click(document.body)
  }
  const counted = at.map((after, index) => tap(after, index * x))
  expect(counted.at(-1)).toBe(counts)
  clock.mockRestore()
  stop()
})
