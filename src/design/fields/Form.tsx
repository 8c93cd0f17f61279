import type { ReactNode } from 'react'
import styles from './Form.module.css'

interface FormProps {
  /** Called once every field is valid. */
  onSubmit: () => void
  /** Until it is done, Enter doesn't send it a second time. */
  isLoading?: boolean
  children: ReactNode
}

/** Joins fields and the button that sends them, wherever on the page they stand: Enter works, and password managers. */
export const Form = ({ onSubmit, isLoading = false, children }: FormProps) => (
  <form
    className={styles.form}
    onSubmit={(event) => {
      event.preventDefault()
      if (!isLoading) onSubmit()
    }}
  >
    {children}
  </form>
)
