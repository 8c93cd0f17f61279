// NOT BUILT YET
export default function LineupsPage() {
  return null
}
