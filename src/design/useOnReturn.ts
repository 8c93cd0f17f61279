import { useEffect, useEffectEvent } from 'react'

/** Runs this whenever the app is back in front: what it shows may be old by then. */
export function useOnReturn(onReturn: () => void): void {
  const follow = useEffectEvent(() => {
    if (document.visibilityState === 'visible') onReturn()
  })
  useEffect(() => {
    document.addEventListener('visibilitychange', follow)
    return () => document.removeEventListener('visibilitychange', follow)
  }, [])
}
