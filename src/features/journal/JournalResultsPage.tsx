// NOT BUILT YET
export default function JournalResultsPage() {
  return null
}
