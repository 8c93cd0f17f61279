/*
 * Edits the workout's name. While it is empty, the hint comes from the activity and the time of
 * the workout, or the present time if it has none. The enter key reads "next" where `onSubmitted`
 * is given.
 */
import { HXTextFieldTitled } from '../../../design/fields/HXTextFieldTitled'
import { now } from '../../../lib/now'
import { titleHint } from '../../workouts/workout'
import type { WorkoutInfo } from '../../workouts/workoutInfo'

interface TitleFieldProps {
  info: WorkoutInfo
  onChanged: (name: string) => void
  onSubmitted?: () => void
}

export const TitleField = ({ info, onChanged, onSubmitted }: TitleFieldProps) => (
  <HXTextFieldTitled
    title="Title"
    hint={titleHint(info.activity, info.timestamp ?? now())}
    autoCapitalize="sentences"
    enterKeyHint={onSubmitted ? 'next' : 'done'}
    value={info.name ?? ''}
    onChanged={onChanged}
    onSubmitted={onSubmitted}
  />
)
