export default function SinglePlayerPage() {
  return <p>SinglePlayer</p>
}
