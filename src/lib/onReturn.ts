/** Calls back whenever the app is in front again, or has a network again: what it shows may be old by then. */
export function onReturn(listener: () => void): () => void {
  const follow = () => {
    if (document.visibilityState === 'visible') listener()
  }
  document.addEventListener('visibilitychange', follow)
  window.addEventListener('online', follow)
  return () => {
    document.removeEventListener('visibilitychange', follow)
    window.removeEventListener('online', follow)
  }
}
