import { FirstTab } from '../home/components/FirstTab'
import { RosterPageComponent } from './RosterPageComponent'

/** The home page's first tab for those who only watch. */
export default function RosterPage({ openDrawer }: { readonly openDrawer: () => void }) {
  return (
    <FirstTab openDrawer={openDrawer}>
      <RosterPageComponent />
    </FirstTab>
  )
}
