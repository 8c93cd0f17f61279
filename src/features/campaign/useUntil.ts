import { useEffect, useEffectEvent, useState } from 'react'
import { now } from '../../lib/now'

/** A value that follows the time, read each second until `end`, when `onEnd` is called. */
export function useUntil<Value>(end: number, read: (time: number) => Value, onEnd: () => void): Value {
  const [value, setValue] = useState(() => read(now()))
  const tick = useEffectEvent(() => {
    setValue(read(now()))
    if (now() < end) return true
    onEnd()
    return false
  })
  // biome-ignore lint/correctness/useExhaustiveDependencies: another end begins anew
  useEffect(() => {
    const timer = setInterval(() => {
      if (!tick()) clearInterval(timer)
    }, 1000)
    return () => clearInterval(timer)
  }, [end])
  return value
}
