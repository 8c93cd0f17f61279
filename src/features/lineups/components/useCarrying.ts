import type { CollisionDetection, DragMoveEvent, DragStartEvent } from '@dnd-kit/core'
import { type KeyboardEvent, useCallback, useEffect, useEffectEvent, useState } from 'react'
import { type DropTarget, isSameTarget, type Stop, stopsFor, targetAt } from '../dropTarget'
import type { Lineup } from '../lineup'
import type { Carried } from './board'

interface Carrying {
  readonly carried: Carried
  readonly target: DropTarget | undefined
  readonly isByKeyboard: boolean
}

/**
 * What is carried over the board and where it would land, by finger and mouse or with the keyboard: the space bar picks
 * up and puts down, the arrow keys go from place to place, Escape gives up.
 */
export function useCarrying(
  lineups: readonly Lineup[],
  onDrop: (carried: Carried, target: DropTarget) => void,
) {
  const [carrying, setCarrying] = useState<Carrying>()

  function drop() {
    if (carrying?.target) onDrop(carrying.carried, carrying.target)
    setCarrying(undefined)
  }

  const onPickUp = useCallback((event: KeyboardEvent, carried: Carried) => {
    if (event.key !== ' ') return
    event.preventDefault()
    setCarrying({ carried, target: undefined, isByKeyboard: true })
  }, [])

  const onKey = useEffectEvent((event: globalThis.KeyboardEvent) => {
    // Escape gives up what is carried, not the page.
    if (event.key === 'Escape') event.preventDefault()
    if (!carrying?.isByKeyboard) return
    if (event.key === 'Tab') {
      setCarrying(undefined)
      return
    }
    // The button in focus would take these keys for presses.
    event.preventDefault()
    event.stopPropagation()
    if (event.key === 'Escape') setCarrying(undefined)
    if (event.key === ' ' || event.key === 'Enter') {
      drop()
      focusOn(carrying.carried)
    }
    const stop = nextStop(stopsOf(carrying.carried, lineups), carrying.target, event.key)
    if (!stop) return
    setCarrying({ ...carrying, target: stop.target })
    show(stop.target ?? {})
  })
  const isCarrying = carrying !== undefined
  useEffect(() => {
    if (!isCarrying) return
    const listener = (event: globalThis.KeyboardEvent) => onKey(event)
    window.addEventListener('keydown', listener, true)
    return () => window.removeEventListener('keydown', listener, true)
  }, [isCarrying])

  return {
    carried: carrying?.carried,
    target: carrying?.target,
    isByKeyboard: carrying?.isByKeyboard ?? false,
    onPickUp,
    /** For the library that follows fingers and mice. */
    pointerProps: {
      collisionDetection: underPointer,
      onDragStart: ({ active }: DragStartEvent) =>
        setCarrying({ carried: active.data.current as Carried, target: undefined, isByKeyboard: false }),
      onDragMove({ collisions }: DragMoveEvent) {
        // The event no longer knows what has left the list that it was drawn in.
        const carried = carrying?.carried
        if (!carried) return
        const target = pointedAt(collisions?.[0]?.data, carried, lineups)
        setCarrying((old) =>
          old && isSameTarget(old.target, target) ? old : { carried, target, isByKeyboard: false },
        )
      },
      onDragEnd: drop,
      onDragCancel: () => setCarrying(undefined),
    },
  }
}

const stopsOf = (carried: Carried, lineups: readonly Lineup[]): readonly Stop[] =>
  'athleteId' in carried
    ? stopsFor(lineups, carried.athleteId)
    : lineups.map(({ id: lineupId }) => ({
        lineupId,
        target: lineupId === carried.lineupId ? undefined : { lineupId },
      }))

/** Where an arrow key leads: up and down to the next place, to the sides to the first of the next line-up. */
function nextStop(stops: readonly Stop[], target: DropTarget | undefined, key: string): Stop | undefined {
  const index = stops.findIndex((stop) => isSameTarget(stop.target, target))
  const isElsewhere = ({ lineupId }: Stop) => lineupId !== stops[index]?.lineupId
  if (key === 'ArrowDown') return stops[index + 1]
  if (key === 'ArrowUp') return stops[index - 1]
  if (key === 'ArrowRight') return stops.slice(index).find(isElsewhere)
  const before = key === 'ArrowLeft' ? stops.slice(0, index).findLast(isElsewhere) : undefined
  return before && stops.find(({ lineupId }) => lineupId === before.lineupId)
}

/** Brings a place into sight that the keyboard has reached. */
function show({ lineupId, index = 0 }: DropTarget) {
  const board = document.querySelector(`[data-place="${lineupId ?? ''}"]`)
  const seats = board?.querySelectorAll('[data-seats] > li')
  const element = seats?.[Math.min(index, seats.length - 1)] ?? board
  element?.scrollIntoView({ block: 'center' })
}

/** Focuses what was put down, wherever it stands now. */
const focusOn = (carried: Carried) =>
  requestAnimationFrame(() => {
    const mark = 'athleteId' in carried ? `athlete="${carried.athleteId}"` : `lineup="${carried.lineupId}"`
    const element = document.querySelector<HTMLElement>(`[data-${mark}]`)
    // Far down among those without a seat it isn't drawn: one can search for it.
    ;(element ?? document.querySelector<HTMLElement>('[data-place=""] input'))?.focus()
  })

interface Pointed {
  readonly element: HTMLElement
  readonly lineupId?: number
  readonly y: number
}

/** Finds the place below the finger that is really in sight: parts of the board scroll, and lie under others. */
const underPointer: CollisionDetection = ({ pointerCoordinates, droppableContainers }) => {
  if (!pointerCoordinates) return []
  const { x, y } = pointerCoordinates
  const elements = document.elementsFromPoint(x, y)
  const droppableContainer = droppableContainers.find(
    ({ node }) => node.current && elements.includes(node.current),
  )
  if (!droppableContainer) return []
  const { node, data, id } = droppableContainer
  return [{ id, data: { droppableContainer, element: node.current, ...data.current, y } }]
}

function pointedAt(data: unknown, carried: Carried, lineups: readonly Lineup[]): DropTarget | undefined {
  if (!data) return undefined
  const { element, lineupId, y } = data as Pointed
  if ('lineupId' in carried)
    return lineupId === undefined || lineupId === carried.lineupId ? undefined : { lineupId }
  const { athleteId } = carried
  if (lineupId === undefined) return lineups.some(({ uids }) => uids.includes(athleteId)) ? {} : undefined
  const lineup = lineups.find(({ id }) => id === lineupId)
  const seats = element.querySelector('[data-seats]')
  const top = seats && seats.getBoundingClientRect().top - seats.scrollTop
  return lineup && targetAt(lineup, athleteId, top === null ? undefined : y - top)
}
