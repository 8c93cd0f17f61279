// NOT BUILT YET
export default function IntegrationPage() {
  return null
}
