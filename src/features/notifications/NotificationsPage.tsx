// NOT BUILT YET
export default function NotificationsPage() {
  return null
}
