import { useState } from 'react'

/** What was there last, so that it can still be seen while it leaves. */
export function useLastShown<T>(shown: T | undefined): T | undefined {
  const [last, setLast] = useState(shown)
  if (shown !== undefined && shown !== last) setLast(shown)
  return shown ?? last
}
