// NOT BUILT YET
export default function CalendarEventResultsPage() {
  return null
}
