import { DndContext, DragOverlay, MouseSensor, TouchSensor, useSensor, useSensors } from '@dnd-kit/core'
import type { ReactNode } from 'react'
import { useAppSelector, useAppServices } from '../../../store/hooks'
import { displayName, type User } from '../../users/user'
import type { DropTarget } from '../dropTarget'
import { type Lineup, seatNumber } from '../lineup'
import styles from './DragArea.module.css'
import { LineupCard } from './LineupCard'
import { UserTileWithListTile } from './UserTileWithListTile'
import type { useCarrying } from './useCarrying'

const instructions = {
  draggable: 'Press space to pick up. Choose a place with the arrow keys, and press space again to put down.',
}

/** The board scrolls only right at an edge: when it moves under the finger, things land elsewhere. */
const autoScroll = { threshold: { x: 0, y: 0.12 } }

interface DragAreaProps {
  lineups: readonly Lineup[]
  carrying: ReturnType<typeof useCarrying>
  children: ReactNode
}

/** Within it athletes and line-ups can be carried around: by a long press, a mouse or the keyboard. */
export function DragArea({ lineups, carrying, children }: DragAreaProps) {
  const { haptics } = useAppServices()
  const users = useAppSelector(({ users }) => users)
  const sensors = useSensors(
    useSensor(MouseSensor, { activationConstraint: { distance: 6 } }),
    // A shorter touch scrolls the board.
    useSensor(TouchSensor, { activationConstraint: { delay: 500, tolerance: 8 } }),
  )
  const { carried, target, isByKeyboard, pointerProps } = carrying
  const lineup = carried && 'lineupId' in carried && lineups.find(({ id }) => id === carried.lineupId)
  const user = carried && 'athleteId' in carried ? users[carried.athleteId] : undefined
  return (
    <DndContext
      sensors={sensors}
      autoScroll={autoScroll}
      accessibility={{ screenReaderInstructions: instructions, announcements: silent }}
      {...pointerProps}
      onDragStart={(event) => {
        haptics.impact()
        pointerProps.onDragStart(event)
      }}
    >
      {children}
      <DragOverlay dropAnimation={{ duration: 200, easing: 'cubic-bezier(0.2, 0.8, 0.2, 1)' }}>
        {!isByKeyboard && carried && (
          <div className={styles.raised}>
            {lineup ? <LineupCard lineup={lineup} isCopy /> : <UserTileWithListTile user={user} />}
          </div>
        )}
      </DragOverlay>
      <p className={styles.spoken} role="status">
        {isByKeyboard && placeText(target, lineups, users)}
      </p>
    </DndContext>
  )
}

const nothing = () => undefined
/** Places are told below, in the words of the board. */
const silent = {
  onDragStart: nothing,
  onDragMove: nothing,
  onDragOver: nothing,
  onDragEnd: nothing,
  onDragCancel: nothing,
}

/** Where something would be put down, for people who hear the board. */
function placeText(
  target: DropTarget | undefined,
  lineups: readonly Lineup[],
  users: Readonly<Record<number, User>>,
): string {
  if (!target) return 'Picked up'
  const { lineupId, index, isSwapping } = target
  const lineup = lineups.find(({ id }) => id === lineupId)
  if (!lineup) return 'Unassigned Athletes'
  const { name = '', uids, boatType } = lineup
  if (index === undefined) return `In the place of ${name}`
  const seat = `${name}, seat ${seatNumber(index, uids.length, boatType !== undefined)}`
  const other = users[uids[index] ?? 0]
  return other ? `${seat}, ${isSwapping ? 'in the place of' : 'before'} ${displayName(other)}` : seat
}
