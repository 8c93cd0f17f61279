import { FirstTab } from '../home/components/FirstTab'
import { OnboardingChecklistCard } from '../tasks/OnboardingChecklistCard'
import { InviteCard } from './InviteCard'
import { RosterPageComponent } from './RosterPageComponent'

/** The home page's first tab. */
export default function RosterPage({ openDrawer }: { readonly openDrawer: () => void }) {
  return (
    <FirstTab openDrawer={openDrawer}>
      <RosterPageComponent inviteCard={<OnboardingChecklistCard otherwise={<InviteCard />} />} />
    </FirstTab>
  )
}
