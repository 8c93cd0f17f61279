import { useEffect, useState } from 'react'

/** Newer entries wait while somebody reads further down: what they read doesn't move away. */
export function useCalmIds(ids: readonly number[], scroller: HTMLElement): readonly number[] {
  const [isReading, setReading] = useState(false)
  const [first, setFirst] = useState<number>()
  useEffect(() => {
    const onScroll = () => setReading(scroller.scrollTop > scroller.clientHeight / 2)
    scroller.addEventListener('scroll', onScroll, { passive: true })
    return () => scroller.removeEventListener('scroll', onScroll)
  }, [scroller])
  if (!isReading && first !== ids[0]) setFirst(ids[0])
  const start = first === undefined ? 0 : ids.indexOf(first)
  return isReading && start > 0 ? ids.slice(start) : ids
}
