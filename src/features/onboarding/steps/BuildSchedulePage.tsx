import { useState } from 'react'
import { HXButton } from '../../../design/buttons/HXButton'
import { HXTextFieldTitled } from '../../../design/fields/HXTextFieldTitled'
import { AssistantIcon } from '../../../design/icons'
import { GenericOnboardingPage } from '../components/GenericOnboardingPage'
import styles from './Steps.module.css'

interface BuildSchedulePageProps {
  onCreate: (schedule: string) => void
  onBack: () => void
  onSkip: () => void
}

/** Asks when the team trains, in the coach's own words. */
export function BuildSchedulePage({ onCreate, onBack, onSkip }: BuildSchedulePageProps) {
  const [schedule, setSchedule] = useState('')
  return (
    <GenericOnboardingPage
      onBack={onBack}
      onSkip={onSkip}
      bottom={
        <div className={styles.buttons}>
          <p className={styles.note}>
            Everything in your schedule can be adjusted later - this is just a starting point
          </p>
          <HXButton
            type="secondary"
            label="Create my schedule"
            icon={AssistantIcon}
            isEnabled={schedule.trim() !== ''}
            onPressed={() => onCreate(schedule)}
          />
        </div>
      }
    >
      <HXTextFieldTitled
        title="Describe your weekly practice schedule"
        titleIcon={AssistantIcon}
        hint="We practice Monday, Tuesday, Wednesday, Friday at 6 AM. Also, Saturdays 8 AM"
        autoCapitalize="sentences"
        minLines={4}
        maxLines={4}
        value={schedule}
        onChanged={setSchedule}
      />
      <h2 className={styles.hintsTitle}>You can include:</h2>
      <ul className={styles.hints}>
        <li>different times each day</li>
        <li>multiple practices per day</li>
        <li>duration of practices</li>
        <li>location of practices</li>
      </ul>
    </GenericOnboardingPage>
  )
}
