// NOT BUILT YET
export default function WorkoutCompletionPage() {
  return null
}
