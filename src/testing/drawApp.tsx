import { render, screen } from '@testing-library/react'
import { Provider } from 'react-redux'
import type { Services } from '../app/services'
import { PresentedViews } from '../design/present'
import { type GuardContext, Navigation, NavigationView, route } from '../navigation'
import { ServicesContext } from '../store/hooks'
import type { TestApp } from './app'

/** Draws the app with a bare first page, on which a test opens others to press what a user would press there. */
export async function drawApp({ store, platform, identity }: TestApp): Promise<Navigation> {
  const noMatch = { matches: false, addEventListener() {}, removeEventListener() {} }
  window.matchMedia = () => noMatch as unknown as MediaQueryList
  const home = route('HomeRoute', { path: '/', page: async () => ({ default: () => 'Home' }) })
  const navigation = new Navigation({ home, routes: [], context: {} as GuardContext })
  render(
    <Provider store={store}>
      <ServicesContext value={{ ...platform, identity } as unknown as Services}>
        <NavigationView navigation={navigation} loading="" failed={() => ''} />
        <PresentedViews />
      </ServicesContext>
    </Provider>,
  )
  await screen.findByText('Home')
  return navigation
}
