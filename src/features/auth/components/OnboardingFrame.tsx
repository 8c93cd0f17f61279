import Button from '@mui/material/Button'
import IconButton from '@mui/material/IconButton'
import { type ReactNode, useEffect, useRef } from 'react'
import { BackIcon, CloseIcon } from '../../../design/icons'
import { Markdown } from '../../../design/text/Markdown'
import { HXDivider } from '../../../design/views/HXDivider'
import { usePageTitle } from '../../../navigation'
import { useAppServices } from '../../../store/hooks'
import { logOnboardingDropOff, logOnboardingNavigation, logOnboardingStepView } from '../onboardingAnalytics'
import { type OnboardingStep, onboardingSteps } from '../onboardingStep'
import styles from './OnboardingFrame.module.css'

interface OnboardingFrameProps {
  title?: string
  /** May be marked up: it is one of the app's own texts. */
  subtitle?: string
  children: ReactNode
  onBack?: (() => void) | undefined
  /** Ends the way altogether, where there is nothing to go back to. */
  onClose?: (() => void) | undefined
  onSkip?: (() => void) | undefined
  /** Stays at the bottom while the rest scrolls: the button that goes on. */
  bottom?: ReactNode
  /** With it, events tell of this step: that it was seen, left or skipped. */
  currentStep?: OnboardingStep
  /** Where "Skip" leads. */
  nextStep?: OnboardingStep
  previousStep?: OnboardingStep
}

/** One step of the way into the app. It fills a phone, and is a card on wider windows. */
export function OnboardingFrame(props: OnboardingFrameProps) {
  const { title, subtitle, children, onBack, onClose, onSkip, bottom, currentStep, nextStep, previousStep } =
    props
  const { analytics } = useAppServices()
  usePageTitle(title ?? 'Halvex')

  const isLogged = useRef(false)
  useEffect(() => {
    if (isLogged.current || !currentStep) return
    isLogged.current = true
    logOnboardingStepView(analytics, currentStep)
  }, [analytics, currentStep])

  function goBack() {
    if (currentStep) {
      const navigationType = 'back'
      logOnboardingNavigation(analytics, { fromStep: currentStep, toStep: previousStep, navigationType })
    }
    onBack?.()
  }

  function skip() {
    if (currentStep) {
      logOnboardingDropOff(analytics, currentStep, `skipped_from_${onboardingSteps[currentStep].key}`)
      const navigationType = 'skipped'
      if (nextStep) {
        logOnboardingNavigation(analytics, { fromStep: currentStep, toStep: nextStep, navigationType })
      }
    }
    onSkip?.()
  }

  return (
    <div className={styles.area}>
      <main className={styles.page}>
        {(onBack || onClose || onSkip) && (
          <header className={styles.bar}>
            {onBack && (
              <IconButton onClick={goBack} aria-label="Back">
                <BackIcon />
              </IconButton>
            )}
            {onClose && (
              <IconButton onClick={onClose} aria-label="Close">
                <CloseIcon />
              </IconButton>
            )}
            {onSkip && (
              <Button className={styles.skip} onClick={skip}>
                Skip
              </Button>
            )}
          </header>
        )}
        <div className={styles.body}>
          {title && <h1 className={onClose ? styles.smallTitle : styles.title}>{title}</h1>}
          {subtitle && (
            <div className={styles.subtitle}>
              <Markdown text={subtitle} />
            </div>
          )}
          <div className={styles.content}>{children}</div>
        </div>
        {bottom && (
          <footer className={styles.bottom}>
            <HXDivider indent={16} endIndent={16} />
            <div className={styles.bottomContent}>{bottom}</div>
          </footer>
        )}
      </main>
    </div>
  )
}
