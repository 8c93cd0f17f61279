// NOT BUILT YET
export default function CreateWorkoutPage() {
  return null
}
