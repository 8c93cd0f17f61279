import { useState } from 'react'
import { HXButton } from '../../../design/buttons/HXButton'
import { Form } from '../../../design/fields/Form'
import { HXPhoneField } from '../../../design/fields/HXPhoneField'
import { useFirstFocus } from '../../../design/fields/useFirstFocus'
import { StepFrame } from '../../../design/views/StepFrame'
import { useAppDispatch, useAppSelector } from '../../../store/hooks'
import { UpdateRegistrationInfo } from '../../auth/authOperations'
import { selectCurrentUser } from '../../auth/authSelectors'
import { ConsentLine } from '../../auth/components/ConsentLine'
import styles from './Steps.module.css'

interface AddPhoneSectionProps {
  onNext: () => void
  /** Ends the sign-up. */
  onClose: () => void
}

/** Asks for the phone number of somebody who signed up without one. */
export function AddPhoneSection({ onNext, onClose }: AddPhoneSectionProps) {
  const dispatch = useAppDispatch()
  const user = useAppSelector(selectCurrentUser)
  const known = useAppSelector(({ auth }) => auth.info.phone)
  const [phone, setPhone] = useState(known ?? '')
  const field = useFirstFocus()

  async function goOn() {
    const { toE164 } = await import('../../../lib/phoneNumbers')
    dispatch(UpdateRegistrationInfo({ phone: toE164(phone), email: user?.email }))
    onNext()
  }

  return (
    <Form onSubmit={goOn}>
      <StepFrame title="Create an account" onClose={onClose}>
        <div className={styles.buttons}>
          <HXPhoneField ref={field} label="Phone" enterKeyHint="done" value={phone} onChanged={setPhone} />
          <HXButton type="primary" label="Continue" submits isEnabled={phone !== ''} />
          <ConsentLine />
        </div>
      </StepFrame>
    </Form>
  )
}
