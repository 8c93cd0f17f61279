import { ScheduleBar, ScheduleBuilder } from '../../calendar/components/ScheduleBuilder'
import { ScheduleStep } from '../components/ScheduleStep'

interface BuildSchedulePageProps {
  schedule: string
  onChanged: (schedule: string) => void
  onCreate: () => void
  onBack: () => void
  onSkip: () => void
}

/** Asks for the team's practices as the last step of the way in. */
export const BuildSchedulePage = ({
  schedule,
  onChanged,
  onCreate,
  onBack,
  onSkip,
}: BuildSchedulePageProps) => (
  <ScheduleStep
    onBack={onBack}
    onSkip={onSkip}
    bottom={<ScheduleBar schedule={schedule} onCreate={onCreate} />}
  >
    <ScheduleBuilder schedule={schedule} onChanged={onChanged} />
  </ScheduleStep>
)
