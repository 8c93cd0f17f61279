// NOT BUILT YET
export default function WorkoutFormBottomSheet() {
  return null
}
