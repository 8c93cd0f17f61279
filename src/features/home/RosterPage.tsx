import { RosterPageComponent } from '../groups/RosterPageComponent'
import { FirstTab } from './components/FirstTab'

/** The home page's first tab for those who only watch. */
export default function RosterPage({ openDrawer }: { readonly openDrawer: () => void }) {
  return (
    <FirstTab openDrawer={openDrawer}>
      <RosterPageComponent />
    </FirstTab>
  )
}
