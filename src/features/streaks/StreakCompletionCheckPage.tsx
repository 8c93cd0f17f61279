// NOT BUILT YET
export default function StreakCompletionCheckPage() {
  return null
}
