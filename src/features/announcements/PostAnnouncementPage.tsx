// NOT BUILT YET
export default function PostAnnouncementPage() {
  return null
}
