import { useEffect, useRef } from 'react'
import { useAppSelector } from '../../../store/hooks'
import { NotesField } from '../../comments/components/NotesField'
import { useMentionsController } from '../../comments/components/useMentionsController'
import { selectMentionableUsers, selectSearchableUsers } from '../../comments/mentionsSelectors'
import type { WorkoutInfo } from '../../workouts/workoutInfo'

interface WorkoutNotesProps {
  info: WorkoutInfo
  onChanged: (notes: Pick<WorkoutInfo, 'notes' | 'mentions'>) => void
  /** Begins with the cursor in it. */
  takesFocus?: boolean | undefined
}

/** What an athlete tells of the workout, with teammates mentioned. */
export function WorkoutNotes({ info, onChanged, takesFocus = false }: WorkoutNotesProps) {
  const controller = useMentionsController({
    users: useAppSelector(selectMentionableUsers),
    searchableUsers: useAppSelector(selectSearchableUsers),
    existing: { text: info.notes ?? '', mentions: info.mentions },
    onChanged: ({ text, mentions }) => onChanged({ notes: text, mentions }),
  })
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
