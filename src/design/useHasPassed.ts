import { useEffect, useState } from 'react'

/** Whether so many milliseconds have passed since this was first drawn. */
export function useHasPassed(time: number): boolean {
  const [hasPassed, setHasPassed] = useState(false)
  useEffect(() => {
    const timer = setTimeout(() => setHasPassed(true), time)
    return () => clearTimeout(timer)
  }, [time])
  return hasPassed
}
