// NOT BUILT YET
export default function AssignWorkoutPage() {
  return null
}
