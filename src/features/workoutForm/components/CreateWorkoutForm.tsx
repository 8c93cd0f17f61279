/*
 * Lays out the form in sections, with the fields that selectFormComponents picks for the current
 * info. useWorkoutForm holds the contents; each field gets the same form and change, so an edit
 * can alter which fields appear. A click beside the controls bubbles to the form and may lead to
 * the question about ending a link. Submitting goes through share, and onSaved is called only with
 * a workout that was really saved.
 */
import { type MouseEvent, useEffect, useRef } from 'react'
import { HXButton } from '../../../design/buttons/HXButton'
import { fieldSteps } from '../../../design/fields/fieldSteps'
import { HXPage } from '../../../design/views/HXPage'
import { useNavigation } from '../../../navigation'
import { useAppSelector } from '../../../store/hooks'
import type { Workout } from '../../workouts/workout'
import { askToUnlink, isBesideControls } from '../askToUnlink'
import { inSection, type WorkoutFormSection } from '../formComponents'
import { useWorkoutForm } from '../useWorkoutForm'
import type { WorkoutForm } from '../workoutForm'
import { selectFormComponents } from '../workoutFormSelectors'
import styles from './CreateWorkoutForm.module.css'
import { useWorkoutPhotos } from './useWorkoutPhotos'
import { WorkoutField } from './WorkoutFields'
import { WorkoutNotes } from './WorkoutNotes'

interface CreateWorkoutFormProps {
  start: WorkoutForm
  /** Whether it goes on with what another form held. */
  isDraft: boolean
  focusNotes?: boolean | undefined
  addPhotosPush?: boolean | undefined
  onSaved: (workout: Workout) => void
}

/**
 * The order here is the order on the page. A section without a heading shows just its fields.
 */
const sections: readonly { section: WorkoutFormSection; heading?: string }[] = [
  { section: 'socialData' },
  { section: 'details', heading: 'Workout Details' },
  { section: 'data', heading: 'Workout Data' },
  { section: 'additional', heading: 'Additional' },
]

/** The whole form of a workout. */
export function CreateWorkoutForm(props: CreateWorkoutFormProps) {
  const { start, isDraft, focusNotes, addPhotosPush = false, onSaved } = props
  const navigate = useNavigation()
  const { form, change, element, hasErrors, isSending, share } = useWorkoutForm(start, { isDraft })
  const { info } = form
  // A stored workout carries its earlier state in before; this decides the title and the label of
  // the button.
  const isEdit = info.before !== undefined
  const isAssigned = info.workoutSpecId !== undefined
  const components = useAppSelector((state) => selectFormComponents(state, info))
  const field = { form, change, steps: fieldSteps }

  const { add } = useWorkoutPhotos(info.images, change)
  // Holds the add function of the first render if the page was opened to add photos, and otherwise
  // nothing.
  const addFirst = useRef(addPhotosPush ? add : undefined)
  useEffect(() => {
    // Emptied right after the call, so that an effect run twice, as in React's strict mode in
    // development, doesn't ask for photos twice.
    void addFirst.current?.()
    addFirst.current = undefined
  }, [])

  async function askBeforeChange(event: MouseEvent<HTMLFormElement>) {
    // Has to come before the await: the check reads currentTarget, which is only set while the
    // event is being handled.
    if (!isBesideControls(event)) return
    const unlinked = await askToUnlink(info)
    // Nothing comes back when there was no link or the user declined, and the form stays as it is.
    // Otherwise the undefined in the answer overwrites one link. A workout with both a service and
    // a plan loses the service first, and the next such click asks about the plan.
    if (unlinked) change((before) => ({ ...before, info: { ...before.info, ...unlinked } }))
  }

  async function submit() {
    const saved = await share()
    // After a failed share the form stays open with its contents.
    if (saved) onSaved(saved)
  }

  return (
    <HXPage
      title={isEdit ? 'Edit Workout' : isAssigned ? 'Log Workout' : 'New Workout'}
      onClose={navigate.back}
      alignEnd
      footer={
        <HXButton
          type="secondary"
          label={isEdit ? 'Finish Editing' : 'Share Workout'}
          isLoading={isSending}
          onPressed={() => void submit()}
        />
      }
    >
      {/* biome-ignore lint/a11y/useKeyWithClickEvents: the tile of the link has a button that does the same */}
      <form
        ref={element}
        className={styles.form}
        noValidate
        inert={isSending}
        onSubmit={(event) => event.preventDefault()}
        onClick={(event) => void askBeforeChange(event)}
      >
        {sections.map(({ section, heading }) => {
          // Computed from the current components, so a section comes and goes with its fields.
          const shown = inSection(components, section)
          // Leaves out the heading along with the empty section. The details of an assigned
          // workout go without a heading even when they have fields.
          if (shown.length === 0) return null
          return (
            <section key={section} className={styles.section}>
              {heading && !(section === 'details' && isAssigned) && (
                <h2 className={styles.heading}>{heading}</h2>
              )}
              {shown.map((component) =>
                component === 'notes' ? (
                  <WorkoutNotes
                    key={component}
                    info={info}
                    takesFocus={focusNotes}
                    onChanged={(notes) =>
                      change((before) => ({ ...before, info: { ...before.info, ...notes } }))
                    }
                  />
                ) : (
                  <WorkoutField key={component} component={component} {...field} />
                ),
              )}
            </section>
          )
        })}
        <p role="alert" className={styles.error}>
          {hasErrors && 'Looks like some fields are incorrect.'}
        </p>
      </form>
    </HXPage>
  )
}
