// NOT BUILT YET
export default function SummaryPage() {
  return null
}
