/*
 * Shows who is tagged on the workout, and opens a sheet to change it. A tap in the sheet comes
 * back to select, which refuses people the stored workout already names and otherwise adds or
 * removes the tag through change. The new info then flows down again to the pictures and the
 * ticks.
 */
import { OverlappingPictures } from '../../../design/avatars/OverlappingPictures'
import { HXFocusSheetField } from '../../../design/fields/HXFocusSheetField'
import { showToast } from '../../../design/toasts/toast'
import { useAppSelector, useAppStore } from '../../../store/hooks'
import { selectCurrentUser } from '../../auth/authSelectors'
import { displayName, type User } from '../../users/user'
import { taggedAthletes } from '../../workouts/workoutInfo'
import { tagAthlete } from '../workoutForm'
import { selectCommonTeams } from '../workoutFormSelectors'
import { AthleteSelectionModal } from './AthleteSelectionModal'
import type { FieldProps } from './FieldProps'
import styles from './SelectionFields.module.css'

/** Who did the workout: the user, teammates, or both. */
export function AthletesSelectionField({ form: { info }, change, steps }: FieldProps) {
  const { getState } = useAppStore()
  const users = useAppSelector(({ users }) => users)
  const user = useAppSelector(selectCurrentUser)
  const hasTeam = useAppSelector(({ groups }) => groups.selectedGroup !== undefined)
  const tagged = taggedAthletes(info)
  // A new workout has no stored state in before, so nobody is fixed yet.
  const isSaved = (id: number) => info.before?.sharedWith.includes(id) ?? false

  function select(athlete: User) {
    if (isSaved(athlete.id)) {
      showToast(`The workout has already been shared with ${displayName(athlete)}`)
      return
    }
    // Tags are kept by team, so tagging needs the teams shared with the athlete. They are read at
    // the tap, without subscribing the field to them.
    const teams = selectCommonTeams(getState(), athlete.id)
    change((before) => {
      // Looked up in the form that change passes in, not in the rendered tags, so a second quick
      // tap takes the first one back.
      const isTagged = taggedAthletes(before.info).includes(athlete.id)
      return { ...before, info: { ...before.info, ...tagAthlete(before.info, athlete.id, teams, !isTagged) } }
    })
  }

  return (
    <HXFocusSheetField
      {...steps}
      title="Completed by"
      enabled={hasTeam}
      hasError={tagged.length === 0}
      content={
        tagged.length === 0 ? (
          <span className={styles.missing}>At least one athlete must be selected</span>
        ) : (
          <OverlappingPictures
            users={tagged.flatMap((id) => {
              // A tagged person who isn't in the store gets no picture, but still counts as
              // selected.
              const athlete = users[id]
              return athlete ? { id, name: displayName(athlete), imageUrl: athlete.image } : []
            })}
            currentUser={user && tagged.includes(user.id) ? displayName(user) : undefined}
          />
        )
      }
      sheetTitle="Add athletes"
      fullHeight
      sheetBody={() => <AthleteSelectionModal tags={info.tags} isSaved={isSaved} onSelect={select} />}
    />
  )
}
