import { useState } from 'react'
import { ScheduleBar, ScheduleBuilder } from '../../calendar/components/ScheduleBuilder'
import { ScheduleStep } from '../components/ScheduleStep'

interface BuildSchedulePageProps {
  onCreate: (schedule: string) => void
  onBack: () => void
  onSkip: () => void
}

/** Asks for the team's practices as the last step of the way in. */
export function BuildSchedulePage({ onCreate, onBack, onSkip }: BuildSchedulePageProps) {
  const [schedule, setSchedule] = useState('')
  return (
    <ScheduleStep
      onBack={onBack}
      onSkip={onSkip}
      bottom={<ScheduleBar schedule={schedule} onCreate={() => onCreate(schedule)} />}
    >
      <ScheduleBuilder schedule={schedule} onChanged={setSchedule} />
    </ScheduleStep>
  )
}
