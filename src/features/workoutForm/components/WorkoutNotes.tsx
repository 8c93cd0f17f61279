/*
 * Connects the notes of a workout to a field with mentions. The controller from `useTeamMentions`
 * holds the editing, and its text and mentions are passed on together, with `text` renamed to
 * `notes`.
 */
import { useEffect, useRef } from 'react'
import { NotesField } from '../../comments/components/NotesField'
import { useTeamMentions } from '../../comments/components/useTeamMentions'
import type { WorkoutInfo } from '../../workouts/workoutInfo'

interface WorkoutNotesProps {
  info: WorkoutInfo
  onChanged: (notes: Pick<WorkoutInfo, 'notes' | 'mentions'>) => void
  /** Begins with the cursor in it. */
  takesFocus?: boolean | undefined
}

/** The field for an athlete's notes, in which teammates can be mentioned. */
export function WorkoutNotes({ info, onChanged, takesFocus = false }: WorkoutNotesProps) {
  const controller = useTeamMentions({
    existing: { text: info.notes ?? '', mentions: info.mentions },
    onChanged: ({ text, mentions }) => onChanged({ notes: text, mentions }),
  })
  // The ref keeps the `focus` of the first render, so the effect depends on `takesFocus` alone and
  // later renders don't pull the cursor back.
  const focus = useRef(controller.focus)
  useEffect(() => {
    if (takesFocus) focus.current()
  }, [takesFocus])
  return (
    <NotesField
      controller={controller}
      title="Reflection"
      hint="How'd it go? Share more with your team and use @ to mention a teammate"
      minLines={3}
      maxLines={10}
    />
  )
}
