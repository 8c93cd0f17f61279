// NOT BUILT YET
export default function AddChatMembersPage() {
  return null
}
