// NOT BUILT YET
export default function CreateEventPage() {
  return null
}
