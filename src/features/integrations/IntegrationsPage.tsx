// NOT BUILT YET
export default function IntegrationsPage() {
  return null
}
