// NOT BUILT YET
export default function MyTrainingPage() {
  return null
}
