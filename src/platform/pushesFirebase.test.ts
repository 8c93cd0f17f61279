import { FirebaseMessaging } from '@capacitor-firebase/messaging'
import { onSnapshot } from 'firebase/firestore'
import { expect, test, vi } from 'vitest'
import { waitUntil } from '../testing/waiting'
import { firebasePushes } from './pushesFirebase'
import { readSettings } from './settings'

vi.mock('./device', () => ({ isPhone: () => true }))
vi.mock('firebase/firestore')
vi.mock('@capacitor-firebase/messaging', () => ({
  FirebaseMessaging: { addListener: vi.fn(), checkPermissions: vi.fn(), requestPermissions: vi.fn() },
}))

test('pushes and new records bring their notifications until nobody listens', async () => {
  const remove = vi.fn()
  const stopRecords = vi.fn()
  vi.mocked(FirebaseMessaging.addListener).mockResolvedValue({ remove } as never)
  vi.mocked(onSnapshot).mockReturnValue(stopRecords)
  const heard: unknown[] = []
  const stop = firebasePushes(readSettings({}, 'http://localhost')).listen(1, {
    onMessage: (message) => heard.push(message),
    onOpened: (message) => heard.push(['opened', message]),
    onChatMessage: (record) => heard.push(['record', record]),
    onRead: () => {},
    onMissed: () => heard.push('missed'),
  })
  await waitUntil(() => vi.mocked(onSnapshot).mock.calls.length > 0)

  const [received, tapped] = vi.mocked(FirebaseMessaging.addListener).mock.calls as unknown as [
    string,
    (event: { notification: object }) => void,
  ][]
  received?.[1]({ notification: { title: 'Bo', body: 'Hi', data: { object: '{"id":1}' } } })
  received?.[1]({ notification: { data: { object: '{"id"' } } })
  tapped?.[1]({ notification: { data: { object: '{"id":2}' } } })
  const changes = [
    { type: 'added', doc: { data: () => 3 } },
    { type: 'modified', doc: { data: () => 4 } },
  ]
  const onRecords = vi.mocked(onSnapshot).mock.calls[0]?.[2] as unknown as (snapshot: object) => void
  const records = (fromCache: boolean, docChanges = () => changes) =>
    onRecords({ metadata: { fromCache }, docChanges })
  records(false)
  records(false)
  records(true, () => [])
  records(false, () => [])
  expect(heard).toEqual([
    { notification: { id: 1 }, alert: { title: 'Bo', body: 'Hi' } },
    { notification: undefined, alert: undefined },
    ['opened', { notification: { id: 2 }, alert: undefined }],
    'missed',
    ['record', 3],
    'missed',
  ])

  stop()
  await waitUntil(() => remove.mock.calls.length === 2 && stopRecords.mock.calls.length === 1)
})

test('nobody is asked for a permission that they have given', async () => {
  const { requestPermission } = firebasePushes(readSettings({}, 'http://localhost'))
  vi.mocked(FirebaseMessaging.checkPermissions).mockResolvedValueOnce({ receive: 'granted' })
  expect(await requestPermission()).toBe(true)
  expect(FirebaseMessaging.requestPermissions).not.toHaveBeenCalled()
  vi.mocked(FirebaseMessaging.checkPermissions).mockResolvedValueOnce({ receive: 'prompt' })
  vi.mocked(FirebaseMessaging.requestPermissions).mockResolvedValueOnce({ receive: 'denied' })
  expect(await requestPermission()).toBe(false)
})
