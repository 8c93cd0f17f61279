import { useRef, useState } from 'react'
import { showDiscardChangesDialog } from '../../design/dialogs/NativeDialog'
import { useIsOpen } from '../../design/useIsOpen'
import { useLeaveGuard } from '../../navigation'
import { useAppDispatch, useAppServices, useAppStore } from '../../store/hooks'
import { cancelTransfer } from '../files/transfers'
import { DiscardSubmission } from '../outbox/outboxOperations'
import { useFormTeam } from '../outbox/useFormTeam'
import type { Workout } from '../workouts/workout'
import type { Change } from './components/FieldProps'
import { completeWorkout, hasPeople, sendWorkout } from './submitWorkout'
import type { WorkoutForm } from './workoutForm'

interface Options {
  /** Whether it holds already what would be lost with it. */
  readonly isDraft?: boolean
  /** Whether it asks who took part and who sees it; otherwise that stays as it is. */
  readonly hasPeopleFields?: boolean
}

/** A form for a workout on a page of its own, which asks before anything filled in is lost. */
export function useWorkoutForm(start: WorkoutForm, options: Options = {}) {
  const { isDraft = false, hasPeopleFields = true } = options
  const dispatch = useAppDispatch()
  const { getState } = useAppStore()
  const { analytics } = useAppServices()
  const groupId = useFormTeam()
  const element = useRef<HTMLFormElement>(null)
  const [form, setForm] = useState(start)
  const [hasErrors, setErrors] = useState(false)
  const [isSending, setSending] = useState(false)
  const isOpen = useIsOpen()
  const submissionId = useRef(crypto.randomUUID())

  const isChanged = isDraft || form !== start
  // A workout that is being sent goes on without its page.
  const mayLeave = () => isSending || !isChanged || askToDiscard()
  useLeaveGuard(mayLeave)
  async function askToDiscard() {
    const isDiscarded = await showDiscardChangesDialog()
    if (!isDiscarded) return false
    for (const fileId of form.info.images) cancelTransfer(fileId)
    dispatch(DiscardSubmission({ id: submissionId.current }))
    return true
  }

  /** Shows what is wrong with the fields, and moves to the first of them. */
  function validate() {
    const areFieldsValid = element.current?.checkValidity() ?? true
    const isValid = areFieldsValid && (!hasPeopleFields || hasPeople(getState(), form.info))
    setErrors(!isValid)
    return isValid
  }

  /** Sends the workout, and returns the stored one; nothing if it wasn't sent, or its page has closed meanwhile. */
  async function share(): Promise<Workout | undefined> {
    analytics.log('continue_form_button_pressed')
    if (isSending || !validate()) return undefined
    setSending(true)
    try {
      const complete = await dispatch(completeWorkout(form.info))
      if (!complete || !isOpen()) return undefined
      const sending = { submissionId: submissionId.current, groupId, isFormOpen: isOpen }
      const saved = await dispatch(sendWorkout(complete, sending))
      // The next one is another workout.
      if (saved) submissionId.current = crypto.randomUUID()
      return isOpen() ? saved : undefined
    } finally {
      setSending(false)
    }
  }

  const change: Change = setForm
  return { form, change, element, hasErrors, isChanged, isSending, mayLeave, share }
}
