/*
 * Edits the name, notes, photos and effort of an imported workout in a sheet over the page below.
 * The outer component mounts ImportedWorkout once both the stored workout and the form contents
 * made from it exist. Header, pull and save all just set isOpen to false; the page itself is
 * closed later, in onGone, which may open the sheet again instead. The button for more options
 * replaces this page with the full form, and hands on the info only if something was changed.
 */
import { useEffect, useRef, useState } from 'react'
import { HXButton } from '../../design/buttons/HXButton'
import { FieldTitle } from '../../design/fields/FieldTitle'
import { CheckIcon } from '../../design/icons'
import { HXBottomSheet } from '../../design/sheets/HXBottomSheet'
import { SheetHeader } from '../../design/sheets/SheetHeader'
import { HXColors } from '../../design/theme/tokens'
import { HXAnimatedToast, HXToast } from '../../design/toasts/toast'
import { type ArgsOf, useNavigation, usePage, usePageTitle } from '../../navigation'
import { useAppDispatch, useAppSelector } from '../../store/hooks'
import { SetTab } from '../home/home'
import { UpdateNotification } from '../notifications/notificationsOperations'
import { FeedWorkoutStats } from '../workouts/components/FeedWorkoutStats'
import { integrationTypes } from '../workouts/integrationType'
import type { Workout } from '../workouts/workout'
import type { WorkoutInfo } from '../workouts/workoutInfo'
import { selectWorkout } from '../workouts/workoutsSelectors'
import { EffortSlider } from './components/EffortSlider'
import { TitleField } from './components/TitleField'
import { WorkoutNotes } from './components/WorkoutNotes'
import { WorkoutPhotos } from './components/WorkoutPhotos'
import { useTeamsPlansLoaded } from './useTeamsPlansLoaded'
import { useWorkoutForm } from './useWorkoutForm'
import styles from './WorkoutFormBottomSheet.module.css'
import { formOf, type WorkoutForm } from './workoutForm'
import { editWorkout } from './workoutFormOperations'
import { CreateWorkoutRoute, type WorkoutFormBottomSheetRoute } from './workoutFormRoutes'

/** The sheet for what an athlete adds to an imported workout: how it went and felt, and pictures. */
export default function WorkoutFormBottomSheet(args: ArgsOf<typeof WorkoutFormBottomSheetRoute>) {
  // The notificationId is optional: without it, closing the sheet updates no notification.
  const { workoutId, notificationId } = args
  usePageTitle('Edit Workout')
  const dispatch = useAppDispatch()
  const workout = useAppSelector((state) => selectWorkout(state, workoutId))
  // Stays undefined until the effect below has run, so the first render shows nothing.
  const [start, setStart] = useState<WorkoutForm>()
  useTeamsPlansLoaded()
  useEffect(() => {
    const info = dispatch(editWorkout(workoutId))
    // When editWorkout gives nothing, the page stays empty.
    if (info) setStart(formOf(info))
  }, [dispatch, workoutId])
  // However it was closed, it has been seen.
  useEffect(
    () => () => {
      // This runs as the cleanup of the effect, so it covers a save, a dismissal and the change to
      // the full form alike. It would also run for the old id if notificationId changed.
      if (notificationId !== undefined) void dispatch(UpdateNotification({ id: notificationId }))
    },
    [dispatch, notificationId],
  )
  return workout && start ? <ImportedWorkout workout={workout} start={start} /> : null
}

function ImportedWorkout({ workout, start }: { workout: Workout; start: WorkoutForm }) {
  const dispatch = useAppDispatch()
  const navigate = useNavigation()
  const { close } = usePage()
  const [isOpen, setOpen] = useState(true)
  // A ref, because onGone has to see the new value at once, whichever render its closure comes
  // from.
  const isSaved = useRef(false)
  // The sheet has no field for athletes, and the hook is told so.
  const { form, change, element, isChanged, isSending, mayLeave, share } = useWorkoutForm(start, {
    hasPeopleFields: false,
  })
  const { info } = form
  // Merges into the form that change passes in, not into the rendered info, so that changes made
  // in quick succession don't undo each other.
  const update = (changes: Partial<WorkoutInfo>) =>
    change((before) => ({ ...before, info: { ...before.info, ...changes } }))
  // Undefined for a workout without an integration, which then gets the plain title.
  const service = workout.integrationType && integrationTypes[workout.integrationType].value
  const title = service ? `Edit ${service} Workout` : 'Edit Workout'

  async function save() {
    const saved = await share()
    // Without a saved workout the sheet stays open and keeps what was written.
    if (!saved) return
    workoutSavedToast(saved)
    dispatch(SetTab('feed'))
    // Has to be set by the time the sheet is gone: onGone would otherwise ask mayLeave about
    // changes that are already stored.
    isSaved.current = true
    setOpen(false)
  }

  /** A sheet that was pulled down comes back when what it holds is still wanted. */
  async function onGone() {
    // A saved form skips the question, since the right side of the condition isn't evaluated. A
    // refusal sets isOpen to true again, and the form state survives because this component was
    // never unmounted.
    if (isSaved.current || (await mayLeave())) close()
    else setOpen(true)
  }

  return (
    <HXBottomSheet
      open={isOpen}
      onClose={() => setOpen(false)}
      onGone={() => void onGone()}
      label={title}
      header={<SheetHeader title={title} height={48} onClose={() => setOpen(false)} />}
    >
      <div className={styles.shadow} />
      <form
        ref={element}
        className={styles.form}
        noValidate
        inert={isSending}
        onSubmit={(event) => event.preventDefault()}
      >
        <TitleField
          info={info}
          onChanged={(name) => update({ name })}
          onSubmitted={() => element.current?.querySelector('textarea')?.focus()}
        />
        <WorkoutNotes info={info} onChanged={update} />
        <FeedWorkoutStats workout={workout} />
        <div className={styles.photos}>
          <FieldTitle title="Photos" isOptional />
          <WorkoutPhotos images={info.images} change={change} isCompact />
        </div>
        <EffortSlider
          title="Rate your Effort"
          effort={info.effort}
          onChanged={(effort) => update({ effort })}
        />
      </form>
      <footer className={styles.footer}>
        <HXButton
          type="secondary"
          label="Save"
          height={48}
          isLoading={isSending}
          onPressed={() => void save()}
        />
        <HXButton
          type="outline"
          label="More Edit Options"
          height={48}
          isEnabled={!isSending}
          onPressed={() =>
            void navigate.replace(CreateWorkoutRoute, {
              workoutId: workout.id,
              draft: isChanged ? info : undefined,
            })
          }
        />
      </footer>
    </HXBottomSheet>
  )
}

/**
 * Points are cut, not rounded: 12.7 points in a campaign show as 12. A workout with 0 points, or
 * outside a campaign, gets the plain toast.
 */
function workoutSavedToast({ points, campaignId }: Workout) {
  if (campaignId !== undefined && points > 0) HXAnimatedToast.showWithTransition(Math.trunc(points))
  else HXToast.show({ text: 'Workout saved!', icon: CheckIcon, color: HXColors.primary })
}
