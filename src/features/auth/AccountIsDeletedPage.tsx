export default function AccountIsDeletedPage() {
  return <p>Deleted</p>
}
