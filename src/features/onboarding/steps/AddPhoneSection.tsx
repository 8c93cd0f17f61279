import { useState } from 'react'
import { HXButton } from '../../../design/buttons/HXButton'
import { HXPhoneField } from '../../../design/fields/HXPhoneField'
import { useAppDispatch, useAppSelector } from '../../../store/hooks'
import { UpdateRegistrationInfo } from '../../auth/authOperations'
import { selectCurrentUser } from '../../auth/authSelectors'
import { ConsentLine } from '../../auth/components/ConsentLine'
import { Form } from '../../auth/components/Form'
import { OnboardingFrame } from '../../auth/components/OnboardingFrame'
import { useFirstFocus } from '../../auth/components/useFirstFocus'
import type { StepProps } from '../flow'
import styles from './Steps.module.css'

/** Asks for the phone number of somebody who signed up without one. */
export function AddPhoneSection({ onNext, onBack }: StepProps) {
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
      <OnboardingFrame
        title="Create an account"
        onBack={onBack}
        bottom={
          <div className={styles.buttons}>
            <HXButton type="primary" label="Continue" submits isEnabled={phone !== ''} />
            <ConsentLine />
          </div>
        }
      >
        <HXPhoneField ref={field} label="Phone" enterKeyHint="done" value={phone} onChanged={setPhone} />
      </OnboardingFrame>
    </Form>
  )
}
