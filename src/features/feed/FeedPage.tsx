// NOT BUILT YET
export default function FeedPage() {
  return null
}
