import { HXButton } from '../../../design/buttons/HXButton'
import { PlainButton } from '../../../design/buttons/PlainButton'
import google from '../../../design/pictures/google.svg'
import { HXDivider } from '../../../design/views/HXDivider'
import styles from './ThirdPartySignInButtons.module.css'

interface ThirdPartySignInButtonsProps {
  onGoogle: () => void
  onEmailLogin?: () => void
  onEmailSignup?: () => void
}

/** The ways to sign in; those by email only where they are offered. */
export function ThirdPartySignInButtons(props: ThirdPartySignInButtonsProps) {
  const { onGoogle, onEmailLogin, onEmailSignup } = props
  return (
    <div className={styles.buttons}>
      <PlainButton className={styles.google} onClick={onGoogle}>
        <img src={google} alt="" width={32} height={32} />
        Continue with Google
      </PlainButton>
      {(onEmailLogin || onEmailSignup) && (
        <div className={styles.or}>
          <HXDivider />
          or
          <HXDivider />
        </div>
      )}
      {onEmailSignup && <HXButton type="primary" label="Sign-up with email" onPressed={onEmailSignup} />}
      {onEmailLogin && <HXButton type="outline" label="Log-in with email" onPressed={onEmailLogin} />}
    </div>
  )
}
