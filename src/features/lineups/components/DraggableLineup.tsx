import { useDraggable, useDroppable } from '@dnd-kit/core'
import { type MouseEvent, memo, useLayoutEffect, useRef, useState } from 'react'
import { DragIcon } from '../../../design/icons'
import type { DropTarget } from '../dropTarget'
import type { Lineup } from '../lineup'
import { useBoard } from './board'
import styles from './DraggableLineup.module.css'
import { LineupCard } from './LineupCard'

interface DraggableLineupProps {
  lineup: Lineup
  /** The place here where the carried athlete or line-up would land. */
  target: DropTarget | undefined
}

/** A line-up on the board: it takes athletes, and can be carried to the place of another. */
export const DraggableLineup = memo(function DraggableLineup(props: DraggableLineupProps) {
  const { lineup, target } = props
  const { addAthlete, onPickUp } = useBoard()
  const carried = { lineupId: lineup.id }
  const { setNodeRef: setDropRef } = useDroppable({ id: `place-${lineup.id}`, data: carried })
  const { setNodeRef, listeners, attributes, isDragging } = useDraggable({
    id: `lineup-${lineup.id}`,
    data: carried,
  })
  const [box, span] = useSpan()
  const isReordering = target !== undefined && target.index === undefined

  function onClick({ target }: MouseEvent) {
    const isFree = target instanceof Element && !target.closest('button, input')
    if (isFree && !lineup.boatType) addAthlete(lineup.id)
  }

  const handle = (
    <button
      type="button"
      className={styles.handle}
      data-lineup={lineup.id}
      aria-label={`Move ${lineup.name ?? 'lineup'}`}
      aria-describedby={attributes['aria-describedby']}
      onKeyDown={(event) => onPickUp(event, carried)}
    >
      <DragIcon />
    </button>
  )
  return (
    <li
      ref={setDropRef}
      data-place={lineup.id}
      className={styles.place}
      style={{ gridRowEnd: `span ${span}` }}
    >
      {/* biome-ignore lint/a11y/noStaticElementInteractions lint/a11y/useKeyWithClickEvents: a larger target for the thumb beside "Add Athlete" */}
      <div
        ref={(element) => {
          setNodeRef(element)
          box.current = element
        }}
        className={`${isDragging ? styles.carried : styles.lineup} ${isReordering ? styles.hovered : ''}`}
        onClick={onClick}
        {...listeners}
      >
        <LineupCard lineup={lineup} target={isReordering ? undefined : target} handle={handle} />
      </div>
    </li>
  )
})

/** The rows of the grid that a card needs: they are low, so that cards of any height lie close together. */
function useSpan() {
  const box = useRef<HTMLDivElement>(null)
  const [height, setHeight] = useState(0)
  useLayoutEffect(() => {
    if (!box.current) return
    const observer = new ResizeObserver(([entry]) => setHeight(entry?.borderBoxSize[0]?.blockSize ?? 0))
    setHeight(box.current.offsetHeight)
    observer.observe(box.current)
    return () => observer.disconnect()
  }, [])
  return [box, Math.ceil((height + 8) / gridRow)] as const
}

/** In pixels, as in the style sheet of the grid. */
const gridRow = 4
