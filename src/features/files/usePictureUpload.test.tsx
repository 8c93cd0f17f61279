// @vitest-environment jsdom
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { useEffect, useState } from 'react'
import { Provider } from 'react-redux'
import { expect, test } from 'vitest'
import { unreachable } from '../../lib/unreachable'
import { Navigation, NavigationView, Page, route, usePage } from '../../navigation'
import { OnConnectivityEvent } from '../../store/connectivity'
import { createTestApp, settled } from '../../testing/app'
import { waitFor } from '../../testing/waiting'
import { GalleryPickerRoute, ImageConfirmationRoute } from './filesRoutes'
import { usePictureUpload } from './usePictureUpload'

function Chat() {
  const upload = usePictureUpload('chat', { isRound: false })
  const [address, setAddress] = useState('')
  return (
    <button type="button" onClick={async () => setAddress((await upload.choose()) ?? '')}>
      {upload.isUploading ? 'Uploading' : address || 'Picture'}
    </button>
  )
}

/** Closes its page at once, with what somebody would pick there. */
function Result({ result }: { result: unknown }) {
  const { close } = usePage()
  useEffect(() => close(result as undefined))
  return null
}
const returning = (result: unknown) => async () => ({ default: () => <Result result={result} /> })

test('a new picture is uploaded once the line is back', async () => {
  const { store, pages, storage } = await createTestApp()
  const home = route('HomeRoute', { path: '/' })
  const photo = new File(['a photo'], 'crew.jpg', { type: 'image/jpeg' })
  pages.add([
    new Page(home, async () => ({ default: Chat })),
    new Page(GalleryPickerRoute, returning([photo])),
    new Page(ImageConfirmationRoute, returning(true)),
  ])
  URL.createObjectURL = () => 'blob:photo'
  render(
    <Provider store={store}>
      <NavigationView
        navigation={new Navigation({ home, pages, context: { store } })}
        loading=""
        failed={() => ''}
      />
    </Provider>,
  )
  storage.failure = unreachable()
  store.dispatch(OnConnectivityEvent(false))
  await userEvent.click(await screen.findByText('Picture'))
  const status = () => Object.values(store.getState().files.files)[0]?.status
  await waitFor(() => expect(status()).toBe('failed'))
  // Another one takes its place.
  await userEvent.click(await screen.findByText('Uploading'))
  const all = () => Object.values(store.getState().files.files).map(({ status }) => status)
  await waitFor(() => expect(all()).toEqual(['failed', 'failed']))

  storage.failure = undefined
  store.dispatch(OnConnectivityEvent(true))
  await screen.findByText(/^https:\/\/files\.test/)
  await settled(store)
  expect(all()).toEqual(['failed', 'uploaded'])
})
