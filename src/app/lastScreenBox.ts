import { isObject, type LocalStore } from '../platform/localStore'
import type { Picture } from './picture'
import type { Remembered } from './reducer'

export interface LastScreen {
  /** The build that kept this: the state of another one may have another shape. */
  readonly build: string
  /** The owner's id at the identity service. */
  readonly owner: string
  readonly state: Remembered
  /** The page as it was when last in sight, unless a post has been deleted since. */
  readonly picture?: Picture
}

/** Keeps the last screen on the device. One of another build reads as absent. */
export function openLastScreen(localStore: LocalStore, isOurs: (build: unknown) => boolean) {
  const box = localStore.open(
    'lastScreen',
    (value): value is LastScreen => isObject(value) && isOurs(value.build),
  )
  return {
    get: () => box.get('home'),
    set: (last: LastScreen) => box.set('home', last),
    delete: () => box.delete('home'),
  }
}
