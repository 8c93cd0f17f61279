// NOT BUILT YET
export default function ChatConfigurationPage() {
  return null
}
