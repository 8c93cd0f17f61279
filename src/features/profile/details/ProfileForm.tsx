import type { KeyboardEvent, ReactNode } from 'react'
import { isComposing } from '../../../lib/isComposing'
import styles from './fields.module.css'

/** Enter goes to the next field, and leaves the last one. */
function leaveLast({ key, target, currentTarget, defaultPrevented, nativeEvent }: KeyboardEvent) {
  if (key !== 'Enter' || defaultPrevented || isComposing(nativeEvent)) return
  // The keys of an open menu arrive here too, though it lies elsewhere on the page.
  if (target instanceof HTMLInputElement && currentTarget.contains(target)) target.blur()
}

/** The fields of a section. There is nothing to send: each is saved on its own. */
export const ProfileForm = ({ children }: { children: ReactNode }) => (
  <form className={styles.fields} onSubmit={(event) => event.preventDefault()} onKeyDown={leaveLast}>
    {children}
  </form>
)
