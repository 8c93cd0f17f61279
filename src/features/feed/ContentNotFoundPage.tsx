// NOT BUILT YET
export default function ContentNotFoundPage() {
  return null
}
