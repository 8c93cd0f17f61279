import { useEffect, useEffectEvent } from 'react'
import { onReturn } from '../lib/onReturn'

/** Runs this whenever the app is back in front, also while its page is covered. What a page shows takes `useLoaded`. */
export function useOnReturn(run: () => void): void {
  const latest = useEffectEvent(run)
  useEffect(() => onReturn(() => latest()), [])
}
