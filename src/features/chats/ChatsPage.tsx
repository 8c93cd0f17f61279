// NOT BUILT YET
export default function ChatsPage() {
  return null
}
