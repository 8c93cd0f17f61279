export default function GroupInvitePage() {
  return <p>GroupInvite</p>
}
