// NOT BUILT YET
export default function LeaderboardPage() {
  return null
}
