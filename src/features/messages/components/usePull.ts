import { useEffect, useEffectEvent, useState } from 'react'

/** In pixels: how far a finger takes the indicator along, and from where on it lets go into a refresh. */
const longestPull = 96
const neededPull = 56

/**
 * Loads a list again that is pulled up beyond its end. Its frame gets `--pull`, how far the indicator has come; the
 * answer is whether it loads.
 */
export function usePull(scroller: HTMLElement | null, onPull: () => Promise<unknown>): boolean {
  const [isLoading, setLoading] = useState(false)
  const load = useEffectEvent(() => {
    setLoading(true)
    void onPull().finally(() => setLoading(false))
  })
  useEffect(() => {
    if (!scroller) return
    let start: number | undefined
    let pulled = 0
    const pull = (distance: number) => {
      pulled = Math.max(0, Math.min(distance, longestPull))
      scroller.parentElement?.style.setProperty('--pull', `${pulled}px`)
    }
    const begin = ({ touches }: TouchEvent) => {
      start = scroller.scrollTop >= 0 && touches.length === 1 ? touches[0]?.clientY : undefined
    }
    const move = ({ touches }: TouchEvent) => {
      if (start !== undefined) pull((start - (touches[0]?.clientY ?? start)) / 2)
    }
    const end = () => {
      if (pulled >= neededPull) load()
      start = undefined
      pull(0)
    }
    const listening = new AbortController()
    const options = { passive: true, signal: listening.signal }
    scroller.addEventListener('touchstart', begin, options)
    scroller.addEventListener('touchmove', move, options)
    scroller.addEventListener('touchend', end, options)
    scroller.addEventListener('touchcancel', end, options)
    return () => listening.abort()
  }, [scroller])
  return isLoading
}
