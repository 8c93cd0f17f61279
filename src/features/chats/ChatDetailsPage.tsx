// NOT BUILT YET
export default function ChatDetailsPage() {
  return null
}
