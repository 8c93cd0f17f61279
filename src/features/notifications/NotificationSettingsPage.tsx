// NOT BUILT YET
export default function NotificationSettingsPage() {
  return null
}
