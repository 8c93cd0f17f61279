export default function LandingPage() {
  return <p>Landing</p>
}
