import { FirstTab } from '../home/components/FirstTab'
import { InviteCard } from './InviteCard'
import { RosterPageComponent } from './RosterPageComponent'

/** The home page's first tab. */
export default function RosterPage({ openDrawer }: { readonly openDrawer: () => void }) {
  return (
    <FirstTab openDrawer={openDrawer}>
      <RosterPageComponent inviteCard={<InviteCard />} />
    </FirstTab>
  )
}
