import { render, screen } from '@testing-library/react'
import { Provider } from 'react-redux'
import { PresentedViews } from '../design/present'
import { Navigation, NavigationView, Page, route } from '../navigation'
import { ServicesContext } from '../store/hooks'
import type { TestApp } from './app'

/** Draws the app with a bare first page, on which a test opens others to press what a user would press there. */
export async function drawApp({ store, services, pages }: TestApp): Promise<Navigation> {
  const noMatch = { matches: false, addEventListener() {}, removeEventListener() {} }
  window.matchMedia = () => noMatch as unknown as MediaQueryList
  const home = route('HomeRoute', { path: '/' })
  pages.add([new Page(home, async () => ({ default: () => 'Home' }))])
  const navigation = new Navigation({ home, pages, context: { store } })
  render(
    <Provider store={store}>
      <ServicesContext value={services}>
        <NavigationView navigation={navigation} loading="" failed={() => ''} />
        <PresentedViews />
      </ServicesContext>
    </Provider>,
  )
  await screen.findByText('Home')
  return navigation
}
