import { useState } from 'react'
import { showDiscardChangesDialog } from '../../design/dialogs/NativeDialog'
import { showToast } from '../../design/toasts/toast'
import { StepFrame } from '../../design/views/StepFrame'
import { useLeaveGuard, useNavigation, usePage } from '../../navigation'
import { usePending } from '../../store/hooks'
import { useFormTeam } from '../outbox/useFormTeam'
import { useSubmit } from '../outbox/useSubmit'
import { CreateSchedule } from './calendarOperations'
import { BuildingSchedule } from './components/BuildingSchedule'
import { ScheduleBar, ScheduleBuilder } from './components/ScheduleBuilder'

/** Fills an empty calendar from a description of the training week. */
export default function BuildSchedulePage() {
  const submit = useSubmit('Failed to create schedule')
  const groupId = useFormTeam()
  const navigate = useNavigation()
  const { close } = usePage()
  const isCreating = usePending(CreateSchedule)
  const [schedule, setSchedule] = useState('')
  useLeaveGuard(() => !isCreating && (schedule.trim() === '' || showDiscardChangesDialog()))

  async function create() {
    const info = { schedule }
    if (!(await submit({ parent: 'schedule', type: 'create', groupId, info, files: [] }))) return
    showToast('Your events have been added to your calendar')
    close(true)
  }

  if (isCreating) return <BuildingSchedule />
  return (
    <StepFrame
      title="Build your Schedule"
      subtitle="Tell us when you practice and we’ll populate your calendar for you **automatically**."
      onBack={navigate.back}
      bottom={<ScheduleBar schedule={schedule} onCreate={() => void create()} />}
    >
      <ScheduleBuilder schedule={schedule} onChanged={setSchedule} />
    </StepFrame>
  )
}
