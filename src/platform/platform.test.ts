import { afterEach, describe, expect, it, vi } from 'vitest'
import { waitFor } from '../testing/waiting'
import { createBrowser } from './browser'
import { createConnectivity } from './connectivity'
import { stackFrames } from './crashReports'
import { createLocalStore } from './localStore'
import { createRemoteValues } from './remoteValues'
import { browserShareSheet } from './sharing'
import { createTestPlatform, memoryStorage } from './testing'
import { fetchLastSupportedVersion } from './versionDocument'

afterEach(() => vi.unstubAllGlobals())

it('reports the network at once, then only real changes', () => {
  const platform = createTestPlatform()
  const seen: boolean[] = []
  const stop = platform.connectivity.listen((isConnected) => seen.push(isConnected))
  platform.goOnline()
  platform.goOffline()
  platform.goOffline()
  expect(platform.connectivity.check()).toBe(false)
  platform.goOnline()
  stop()
  platform.goOffline()
  expect(seen).toEqual([true, false, true])

  // A phone that slept meanwhile looks for itself when it wakes.
  const page = Object.assign(new EventTarget(), { navigator: { onLine: false }, document: new EventTarget() })
  createConnectivity(page).listen((isConnected) => seen.push(isConnected))
  page.navigator.onLine = true
  page.document.dispatchEvent(new Event('visibilitychange'))
  expect(seen.slice(3)).toEqual([false, true])
})

it('keeps the link that opened the app for the first listener, and hands each link over once', async () => {
  const platform = createTestPlatform()
  const seen: string[] = []
  platform.openLink('first')
  platform.links.listen((address) => seen.push(`gone ${address}`))()
  const stop = platform.links.listen((address) => seen.push(address))
  await Promise.resolve()
  platform.openLink('second')
  stop()
  platform.openLink('missed')
  platform.links.listen((address) => seen.push(address))
  await Promise.resolve()
  expect(seen).toEqual(['first', 'second'])
})

it.each([
  ['https://example.org/a', true],
  ['mailto:coach@example.org', true],
  ['tel:+4930123456', true],
  ['sms:+4930123456', true],
  ['javascript:alert(1)', false],
  [' javascript:alert(1)//https:', false],
  ['data:text/html,hello', false],
  ['intent://scan/#Intent;end', false],
  ['/relative', false],
  ['', false],
])('opens %j outside the app: %s', (address, opens) => {
  const open = vi.fn(() => ({}) as Window)
  expect(createBrowser(open).open(address)).toBe(opens)
  expect(open).toHaveBeenCalledTimes(opens ? 1 : 0)
})

it('goes to a page in place of the app where no further window may open', () => {
  const open = vi.fn((_, target) => (target === '_blank' ? null : ({} as Window)))
  expect(createBrowser(open).openLate('https://example.org/a')).toBe(true)
  expect(open).toHaveBeenLastCalledWith('https://example.org/a', '_self')
  expect(createBrowser(open).openLate('javascript:alert(1)')).toBe(false)
})

it('copies a text where nothing can be shared, and never says so when that failed', async () => {
  const copied: string[] = []
  const sheet = browserShareSheet({ copy: async (text) => void copied.push(text) })
  vi.stubGlobal('navigator', {})
  expect(await sheet.share('link')).toBe('copied')
  vi.stubGlobal('navigator', { share: () => Promise.reject(new DOMException('', 'AbortError')) })
  expect(await sheet.share('link')).toBe('dismissed')
  expect(copied).toEqual(['link'])

  vi.stubGlobal('navigator', {})
  const blocked = browserShareSheet({ copy: () => Promise.reject(new Error('blocked')) })
  await expect(blocked.share('link')).rejects.toThrow('blocked')
})

describe('remote values', () => {
  it('are read by their kind, and count as missing until they are known', async () => {
    const platform = createTestPlatform()
    const { getValue } = platform.remoteValues
    expect(getValue('showLineups')).toBe(true)
    for (const [text, flag, days] of [
      ['TRUE', true, 0],
      ['1', true, 1],
      ['yes', false, 0],
      ['7.9', false, 7],
      ['Infinity', false, 0],
      ['', false, 0],
    ] as const) {
      await platform.changeRemoteValues({ show_lineups: text, invite_members_widget: text })
      expect([text, getValue('showLineups'), getValue('inviteMembersWidget')]).toEqual([text, flag, days])
    }
    await platform.changeRemoteValues({ workout_sharing_permission: '[]' })
    expect(() => getValue('workoutSharingPermission')).toThrow()
  })

  it('start with those of the last time, while the service is slow or fails', async () => {
    const storage = memoryStorage()
    const localStore = createLocalStore(() => storage)
    const reports: unknown[] = []
    const start = (fetchTexts: () => Promise<Record<string, string>>) =>
      createRemoteValues({ localStore, fetchTexts, patience: 5, report: (error) => reports.push(error) })

    await start(async () => ({ support_link: 'https://example.org' })).load()

    let answer = (_: Record<string, string>) => {}
    const slow = start(() => new Promise((resolve) => (answer = resolve)))
    await slow.load()
    expect(slow.getValue('supportLink')).toBe('https://example.org')
    const changed = new Promise<void>((resolve) => slow.listen(resolve))
    answer({ support_link: 'https://example.org/new' })
    await changed
    expect(slow.getValue('supportLink')).toBe('https://example.org/new')

    const failing = start(() => Promise.reject(new Error('offline')))
    await failing.load()
    expect(failing.getValue('supportLink')).toBe('https://example.org/new')
    expect(reports).toHaveLength(1)
  })
})

it('counts events in order, without contacts, and forgets who signed out', async () => {
  const platform = createTestPlatform()
  const { analytics } = platform
  analytics.log('onboarding_create_account_completed', {
    step: 'create_account',
    timestamp: '2024-03-05T14:07:09.120',
    email: 'ada@example.org',
    phone: '+1 (555) 010-9999',
    env: 'mine',
  })
  analytics.setUser({ id: '7', properties: { groupId: '3', role: 'coach' } })
  await waitFor(() => expect(platform.countedUser.id).toBe('7'))
  expect(platform.countedUser.properties).toEqual({ environment: 'prod', groupId: '3', role: 'coach' })
  expect(Object.entries(platform.events[0]?.parameters ?? {})).toEqual([
    ['env', 'prod'],
    ['platform', 'test'],
    ['step', 'create_account'],
    ['timestamp', '2024-03-05T14:07:09.120'],
  ])

  analytics.setUser()
  await waitFor(() => expect(platform.countedUser.id).toBeNull())
  expect(platform.countedUser.properties).toEqual({ environment: null, groupId: null, role: null })
})

it('reads the stack of an error for the crash report', () => {
  const stack = [
    'TypeError: x (at home:1:2) is missing',
    '    at async load (https://localhost/assets/index-1a.js:10:5)',
    '    at https://localhost/assets/home.js:7:1',
  ]
  expect(stackFrames(stack.join('\n'))).toEqual([
    { functionName: 'async load', fileName: 'https://localhost/assets/index-1a.js', lineNumber: 10 },
    { functionName: '', fileName: 'https://localhost/assets/home.js', lineNumber: 7 },
  ])
})

describe('the last supported version', () => {
  const document = (version: unknown) => JSON.stringify({ prod: { last_supported_version: version } })

  it.each([
    [document('9.2.15'), 200, '9.2.15'],
    [document('9.2.14-beta.1+7'), 200, '9.2.14-beta.1+7'],
    [document('latest'), 200, '3.0.0'],
    [document('9.2'), 200, '3.0.0'],
    [document(9), 200, '3.0.0'],
    ['{"prod":null}', 200, '3.0.0'],
    ['<html>', 200, '3.0.0'],
    [document('9.2.15'), 404, '3.0.0'],
  ])('in %s with status %i is %s', async (body, status, version) => {
    vi.stubGlobal('fetch', async () => new Response(body, { status }))
    expect(await fetchLastSupportedVersion('https://example.org/env.json')).toBe(version)
  })

  it('is not waited for long', async () => {
    vi.stubGlobal(
      'fetch',
      (_: string, { signal }: { signal: AbortSignal }) =>
        new Promise((_, reject) => signal.addEventListener('abort', () => reject(signal.reason))),
    )
    expect(await fetchLastSupportedVersion('https://example.org/env.json', 5)).toBe('3.0.0')
  })
})
