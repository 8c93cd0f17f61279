// NOT BUILT YET
export default function ChatMembersSelectionPage() {
  return null
}
