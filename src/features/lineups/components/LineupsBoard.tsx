import { useEffect, useMemo } from 'react'
import { HXButton } from '../../../design/buttons/HXButton'
import { showDeleteDialog } from '../../../design/dialogs/dialogs'
import { ShareIcon } from '../../../design/icons'
import { useWindowSize } from '../../../design/windowSize'
import { useNow } from '../../../lib/useNow'
import { useNavigation } from '../../../navigation'
import { useAppDispatch, useAppSelector, usePending } from '../../../store/hooks'
import { useLoaded } from '../../../store/useLoaded'
import { ListAvailability } from '../../calendar/availabilitiesOperations'
import { hasEnded } from '../../calendar/calendarEntry'
import { isUnderWay } from '../../outbox/outbox'
import { EnqueueOperation, newSubmission } from '../../outbox/outboxOperations'
import { selectSubmissions } from '../../outbox/outboxSelectors'
import { ProfileRoute } from '../../profile/profileRoutes'
import { ListGroupUsers } from '../../users/usersOperations'
import type { DropTarget } from '../dropTarget'
import { type BoatType, type Lineup, nextName } from '../lineup'
import {
  DeleteLineup,
  MoveAthleteInLineup,
  ReorderLineups,
  SelectLineupCalendarEvent,
  UpdateLineup,
} from '../lineupsOperations'
import { AddAthleteRoute } from '../lineupsRoutes'
import { selectLineupAvailabilities, selectLineupEvent, selectUnassignedAthletes } from '../lineupsSelectors'
import { type Board, BoardContext, type Carried } from './board'
import { CreateLineupsCard } from './CreateLineupsCard'
import { DragArea } from './DragArea'
import styles from './LineupsBoard.module.css'
import { LineupsGrid } from './LineupsGrid'
import { LineupsHeader } from './LineupsHeader'
import { UnassignedDraggableUserList } from './UnassignedDraggableUserList'
import { useCarrying } from './useCarrying'
import { useGliding } from './useGliding'
import { useShare } from './useShare'
import { ViewPreferencesCard } from './ViewPreferencesCard'

interface LineupsBoardProps {
  groupId: number
  lineups: readonly Lineup[]
}

/** The board: line-ups, and those who sit in none; side by side where there is room. */
export function LineupsBoard({ groupId, lineups }: LineupsBoardProps) {
  const dispatch = useAppDispatch()
  const isWide = useWindowSize().isBiggerThanMedium
  const unassigned = useAppSelector(selectUnassignedAthletes)
  const isLoading = usePending(ListGroupUsers.pendingId({ groupId }))
  const isCreating = useAppSelector((state) =>
    selectSubmissions(state).some(
      (each) => each.parent === 'lineup' && each.groupId === groupId && isUnderWay(each),
    ),
  )
  const { share, isSharing } = useShare()
  const glide = useGliding(lineups)
  useRsvps()

  function drop(carried: Carried, { lineupId, index, isSwapping = false }: DropTarget) {
    if ('athleteId' in carried) {
      const { athleteId } = carried
      glide(carrying.isByKeyboard ? undefined : athleteId)
      const endIndex = lineupId === undefined ? unassigned.length : index
      void dispatch(MoveAthleteInLineup({ groupId, athleteId, endLineupId: lineupId, endIndex, isSwapping }))
      return
    }
    if (lineupId !== undefined)
      void dispatch(ReorderLineups({ groupId, id: carried.lineupId, targetId: lineupId }))
  }
  const carrying = useCarrying(lineups, drop)
  const board = useBoardOf(groupId, carrying.onPickUp, glide)

  async function create(name: string, boatType: BoatType | undefined) {
    const info = { groupId, name: name || nextName(lineups), boatType }
    const submission = newSubmission({ parent: 'lineup', type: 'create', groupId, info, files: [] })
    const result = await dispatch(EnqueueOperation({ submission }))
    if (!EnqueueOperation.fulfilled.match(result)) return
    // The new line-up stands last, which may be far below.
    requestAnimationFrame(() => scrollTo(result.payload as Lineup))
  }

  const { carried, target } = carrying
  const preferences = <ViewPreferencesCard />
  const creation = <CreateLineupsCard isSaving={isCreating} onCreate={create} />
  const grid = <LineupsGrid lineups={lineups} target={target} />
  const unassignedList = (
    <UnassignedDraggableUserList
      athletes={unassigned}
      isLoading={isLoading}
      isTarget={carried !== undefined && target !== undefined && target.lineupId === undefined}
    />
  )
  return (
    <BoardContext value={board}>
      <DragArea lineups={lineups} carrying={carrying}>
        {isWide ? (
          <main className={styles.wide}>
            <LineupsHeader
              isCompact={false}
              isSharing={isSharing}
              onShare={lineups.length > 0 ? share : undefined}
            />
            <div className={styles.columns}>
              <div className={styles.side}>
                {preferences}
                {unassignedList}
              </div>
              <div className={styles.board}>
                {creation}
                {grid}
              </div>
            </div>
          </main>
        ) : (
          <>
            <main className={styles.narrow}>
              <LineupsHeader isCompact isSharing={isSharing} />
              {preferences}
              {creation}
              {grid}
              <div className={styles.unassigned}>{unassignedList}</div>
            </main>
            <footer className={styles.footer}>
              <HXButton
                type="tertiary"
                height={48}
                label="Share to Chat"
                leadingIcon={ShareIcon}
                isLoading={isSharing}
                onPressed={share}
              />
            </footer>
          </>
        )}
      </DragArea>
    </BoardContext>
  )
}

const scrollTo = ({ id }: Lineup) =>
  document.querySelector(`[data-place="${id}"]`)?.scrollIntoView({ behavior: 'smooth', block: 'nearest' })

/** Loads who comes to the event that the line-ups are for, until that is over. */
function useRsvps() {
  const dispatch = useAppDispatch()
  const event = useAppSelector(selectLineupEvent)
  const areShown = useAppSelector(({ lineups }) => lineups.showAvailability)
  useLoaded(ListAvailability, event && areShown ? { calendarId: event.id } : false)
  const isOver = useNow((now) => event !== undefined && hasEnded(event, now))
  useEffect(() => {
    if (isOver) dispatch(SelectLineupCalendarEvent())
  }, [dispatch, isOver])
}

/** The context of the board's parts; it changes only with the RSVPs. */
function useBoardOf(groupId: number, onPickUp: Board['onPickUp'], glide: () => void): Board {
  const dispatch = useAppDispatch()
  const navigate = useNavigation()
  const availabilities = useAppSelector(selectLineupAvailabilities)
  return useMemo(
    () => ({
      availabilities,
      onPickUp,
      openProfile: (userId) => void navigate.push(ProfileRoute, { userId }),
      addAthlete: (lineupId, seatIndex) => void navigate.push(AddAthleteRoute, { lineupId, seatIndex }),
      removeAthlete(athleteId) {
        glide()
        void dispatch(MoveAthleteInLineup({ groupId, athleteId, isSwapping: false }))
      },
      rename: async ({ id }, name) =>
        UpdateLineup.fulfilled.match(await dispatch(UpdateLineup({ groupId, id, name }))),
      async remove({ id }) {
        if (await showDeleteDialog()) void dispatch(DeleteLineup({ groupId, id }))
      },
    }),
    [dispatch, navigate, groupId, availabilities, onPickUp, glide],
  )
}
