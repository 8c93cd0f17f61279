// NOT BUILT YET
export default function ShareToGroupPage() {
  return null
}
