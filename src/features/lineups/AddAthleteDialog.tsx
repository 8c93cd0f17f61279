import { useState } from 'react'
import { Virtuoso } from 'react-virtuoso'
import { showToast } from '../../design/toasts/toast'
import { useElement } from '../../design/useElement'
import { type ArgsOf, usePage } from '../../navigation'
import { useAppDispatch, useAppSelector } from '../../store/hooks'
import { searchUsers, selectGroupId, selectGroupSport } from '../groups/groupsSelectors'
import { SearchTextField } from '../users/components/SearchTextField'
import styles from './AddAthleteDialog.module.css'
import { DialogPage } from './components/DialogPage'
import { NoAthletes } from './components/NoAthletes'
import { UserTileWithListTile } from './components/UserTileWithListTile'
import { seatNumber } from './lineup'
import { MoveAthleteInLineup } from './lineupsOperations'
import type { AddAthleteRoute } from './lineupsRoutes'
import { selectLineups, selectUnassignedAthletes } from './lineupsSelectors'

/** Places an athlete with a tap, where carrying one is too far a way. */
export default function AddAthleteDialog({ lineupId, seatIndex }: ArgsOf<typeof AddAthleteRoute>) {
  const { close } = usePage()
  const dispatch = useAppDispatch()
  const groupId = useAppSelector(selectGroupId)
  const isRowing = useAppSelector(selectGroupSport) === 'rowing'
  const lineup = useAppSelector(selectLineups)?.find(({ id }) => id === lineupId)
  const athletes = useAppSelector(selectUnassignedAthletes)
  const [query, setQuery] = useState('')
  const [list, ref] = useElement()
  const shown = searchUsers(athletes, query)
  const isBoat = lineup?.boatType !== undefined
  const seat =
    seatIndex === undefined
      ? ''
      : ` to ${seatNumber(seatIndex, lineup?.uids.length ?? 0, isRowing && isBoat)}`

  const isTaken = isBoat && (lineup.uids[seatIndex ?? -1] ?? null) !== null

  function place(athleteId: number) {
    close()
    // The dialog hides who has sat down there meanwhile.
    if (isTaken) return showToast('Somebody else has changed this lineup meanwhile.')
    void dispatch(
      MoveAthleteInLineup({
        groupId,
        athleteId,
        endLineupId: lineupId,
        endIndex: seatIndex,
        isSwapping: isBoat,
      }),
    )
  }

  return (
    <DialogPage title={`Add Unassigned Athlete${seat}`}>
      <div className={styles.search}>
        <SearchTextField text={query} onChanged={setQuery} />
      </div>
      <div ref={ref} className={styles.athletes}>
        {list?.parentElement && (
          <Virtuoso
            customScrollParent={list.parentElement}
            data={shown}
            computeItemKey={(_, { id }) => id}
            itemContent={(_, user) => (
              <div className={styles.athlete}>
                <UserTileWithListTile user={user} onTap={() => place(user.id)} />
              </div>
            )}
          />
        )}
      </div>
      {shown.length === 0 && <NoAthletes query={query} />}
    </DialogPage>
  )
}
