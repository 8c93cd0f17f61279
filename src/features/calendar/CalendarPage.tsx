// NOT BUILT YET
export default function CalendarPage() {
  return null
}
