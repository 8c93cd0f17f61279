import hero from '../../design/pictures/hero.svg'
import logo from '../../design/pictures/logo.svg'
import { LoadingVeil } from '../../design/views/LoadingVeil'
import { StepFrame } from '../../design/views/StepFrame'
import { type ArgsOf, useNavigation } from '../../navigation'
import { useAppDispatch, usePending } from '../../store/hooks'
import { LoginWithEmailAndPassword, LoginWithGoogle } from './authOperations'
import { CreateAccountRoute, type LandingRoute, LoginRoute } from './authRoutes'
import { ThirdPartySignInButtons } from './components/ThirdPartySignInButtons'
import { useSignedIn } from './components/useSignedIn'
import styles from './LandingPage.module.css'

/** What somebody sees first who isn't signed in. */
export default function LandingPage({ onResult }: ArgsOf<typeof LandingRoute>) {
  const dispatch = useAppDispatch()
  const navigate = useNavigation()
  const isLoading = usePending(LoginWithEmailAndPassword, LoginWithGoogle)
  useSignedIn({ onResult })
  return (
    <LoadingVeil isLoading={isLoading}>
      <StepFrame>
        <div className={styles.welcome}>
          <img className={styles.logo} src={logo} alt="Halvex" height={48} />
          <img className={styles.hero} src={hero} alt="" />
          <h1 className={styles.title}>Everything a team needs</h1>
          <p className={styles.text}>Trusted by thousands of athletes and coaches</p>
          <ThirdPartySignInButtons
            onGoogle={() => dispatch(LoginWithGoogle())}
            onEmailSignup={() => navigate.push(CreateAccountRoute, { onResult })}
            onEmailLogin={() => navigate.push(LoginRoute, { onResult })}
          />
        </div>
      </StepFrame>
    </LoadingVeil>
  )
}
