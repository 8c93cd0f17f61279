// NOT BUILT YET
export default function SquadsTrainingPage() {
  return null
}
