// NOT BUILT YET
export default function CalendarEventPage() {
  return null
}
