import { useEffect } from 'react'
import { Provider } from 'react-redux'
import { HXButton } from '../design/buttons/HXButton'
import { DesignRoot } from '../design/DesignRoot'
import { LoadingIndicatorPage } from '../design/views/LoadingIndicatorPage'
import { StandIn } from '../design/views/StandIn'
import { nextFrame } from '../lib/nextFrame'
import { second } from '../lib/spans'
import { useRegularly } from '../lib/useRegularly'
import { type Navigation, NavigationView } from '../navigation'
import { ServicesContext } from '../store/hooks'
import { loadPostponed } from '../store/postponed'
import type { PhoneServices } from '../store/state'
import type { AppStore, Guest } from '../store/types'
import { Covers } from './covers/Covers'
import { NoticePage } from './covers/NoticePage'

interface AppProps {
  store: AppStore<Guest>
  services: PhoneServices
  navigation: Navigation
  /** Called once the first page has been painted. */
  onSeen: () => void
}

export function App({ store, services, navigation, onSeen }: AppProps) {
  useEffect(() => void nextFrame().then(onSeen), [onSeen])
  // Not every line that is back says so: one load is tried, and once it is answered, the others follow.
  useRegularly(20 * second, () => store.dispatch(loadPostponed(1)))
  return (
    <Provider store={store}>
      <ServicesContext value={services}>
        <DesignRoot>
          <Covers>
            <NavigationView navigation={navigation} loading={loading} failed={failed} />
          </Covers>
        </DesignRoot>
      </ServicesContext>
    </Provider>
  )
}

const loading = (
  <StandIn>
    <LoadingIndicatorPage />
  </StandIn>
)

/** Stands in for a page that couldn't be opened. */
const failed = (retry: () => void) => (
  <StandIn>
    <NoticePage title="Something went wrong" text="Please check your network connection and try again">
      <HXButton type="secondary" label="Try Again" onPressed={retry} />
    </NoticePage>
  </StandIn>
)
