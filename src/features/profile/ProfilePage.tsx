// NOT BUILT YET
export default function ProfilePage() {
  return null
}
