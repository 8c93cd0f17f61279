import { useSyncExternalStore } from 'react'
import { midnight } from './dates'
import { now } from './now'
import { onReturn } from './onReturn'
import { minute } from './spans'

/**
 * What the clock says, in words or numbers: `useNow((now) => formatDate(time, now))`. It stays true while the view is
 * open: that is drawn again when it says something else, also after a night in the background.
 */
export const useNow = <Value extends string | number | boolean | undefined>(
  read: (now: number) => Value,
): Value => useSyncExternalStore(followClock, () => read(now()))

/** The start of today, for whatever goes by the day. */
export const useToday = (): number => useNow(midnight)

const followers = new Set<() => void>()
let stop = () => {}

function followClock(follower: () => void): () => void {
  if (followers.size === 0) stop = start()
  followers.add(follower)
  return () => {
    followers.delete(follower)
    if (followers.size === 0) stop()
  }
}

function start(): () => void {
  const tell = () => {
    for (const follower of followers) follower()
  }
  let timer: ReturnType<typeof setTimeout>
  // On the full minute, so that a day begins in time.
  const wait = () => {
    timer = setTimeout(
      () => {
        tell()
        wait()
      },
      minute - (now() % minute),
    )
  }
  wait()
  const leave = onReturn(tell)
  return () => {
    clearTimeout(timer)
    leave()
  }
}
