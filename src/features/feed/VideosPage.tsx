// NOT BUILT YET
export default function VideosPage() {
  return null
}
