import type { ReactNode } from 'react'
import { Form } from '../../../design/fields/Form'
import logo from '../../../design/pictures/logo.svg'
import { HalvexCard } from '../../../design/views/HalvexCard'
import styles from './EmailForm.module.css'

interface EmailFormProps {
  onSubmit: () => void
  isLoading: boolean
  /** Says what the email is for. */
  intro?: ReactNode
  /** The field and its buttons. */
  children: ReactNode
}

/** The logo, and below it a form that asks for an email. */
export const EmailForm = ({ onSubmit, isLoading, intro, children }: EmailFormProps) => (
  <HalvexCard horizontalMargin={32} topMargin={8} bottomMargin={8}>
    <div className={styles.content}>
      <img className={styles.logo} src={logo} alt="Halvex" height={48} />
      {intro}
      <Form onSubmit={onSubmit} isLoading={isLoading}>
        <div className={styles.fields}>{children}</div>
      </Form>
    </div>
  </HalvexCard>
)
