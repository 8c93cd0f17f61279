import { useEffect, useEffectEvent, useState } from 'react'
import { now } from '../../lib/now'

/** Something that follows the time, worked out each second until `end`; `onEnd` hears of that one. */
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
