// NOT BUILT YET
export default function JournalPopupPage() {
  return null
}
