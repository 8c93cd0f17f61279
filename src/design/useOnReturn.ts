import { useEffect, useEffectEvent } from 'react'

/** Runs this whenever the app is back in front, or has a network again: what it shows may be old by then. */
export function useOnReturn(onReturn: () => void): void {
  const follow = useEffectEvent(() => {
    if (document.visibilityState === 'visible') onReturn()
  })
  useEffect(() => {
    document.addEventListener('visibilitychange', follow)
    window.addEventListener('online', follow)
    return () => {
      document.removeEventListener('visibilitychange', follow)
      window.removeEventListener('online', follow)
    }
  }, [])
}
