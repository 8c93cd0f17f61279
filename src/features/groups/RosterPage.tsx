import { FirstTab } from '../home/components/FirstTab'

export default function RosterPage({ openDrawer }: { readonly openDrawer: () => void }) {
  return <FirstTab openDrawer={openDrawer}>Roster</FirstTab>
}
