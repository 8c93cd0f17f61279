// NOT BUILT YET
export default function LeaderboardUpdatePage() {
  return null
}
