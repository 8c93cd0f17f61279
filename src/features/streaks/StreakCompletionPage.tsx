// NOT BUILT YET
export default function StreakCompletionPage() {
  return null
}
