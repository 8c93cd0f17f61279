import { type CSSProperties, type PointerEvent, type RefObject, useRef, useState } from 'react'

interface Point {
  readonly x: number
  readonly y: number
}

/** Where the picture lies, from the middle of its frame, and how large: 1 just fits in. */
interface Place extends Point {
  readonly scale: number
}

interface Zoomable {
  readonly frame: RefObject<HTMLElement | null>
  /** How large the picture is by itself, once that is known. */
  readonly size: () => { readonly width: number; readonly height: number } | undefined
  /** Called when the picture was dragged away, up or down. Without it, one that fits stays in its place. */
  readonly onDraggedAway?: () => void
}

const fitting: Place = { x: 0, y: 0, scale: 1 }
const smallest = 0.8
const farEnough = 160

const middle = (points: readonly Point[]): Point => ({
  x: points.reduce((sum, { x }) => sum + x, 0) / points.length,
  y: points.reduce((sum, { y }) => sum + y, 0) / points.length,
})
const spread = ([one, other]: readonly Point[]) =>
  one && other ? Math.max(1, Math.hypot(one.x - other.x, one.y - other.y)) : 1
const within = (value: number, limit: number) => Math.min(limit, Math.max(-limit, value))

/** Lets two fingers or a double tap enlarge what fits into a frame, and one finger move it then. */
export function useZoom({ frame, size, onDraggedAway }: Zoomable) {
  const fingers = useRef(new Map<number, Point>())
  const start = useRef({ place: fitting, fingers: [] as readonly Point[] })
  const [place, setPlace] = useState(fitting)
  const isZoomed = place.scale > 1

  /** The frame's size, and the picture's where it just fits in. */
  function sizes() {
    const { clientWidth: width = 0, clientHeight: height = 0 } = frame.current ?? {}
    const own = size()
    const scale = own ? Math.min(width / own.width, height / own.height) : 1
    return { width, height, wide: (own?.width ?? width) * scale, high: (own?.height ?? height) * scale }
  }

  /** How much larger than fitting it is when it leaves nothing of the frame free. */
  function covering(): number {
    const { width, height, wide, high } = sizes()
    return Math.max(width / wide, height / high)
  }

  /** No edge of an enlarged picture comes further in than it has to. */
  function held({ x, y, scale }: Place): Place {
    const { width, height, wide, high } = sizes()
    return {
      x: within(x, Math.max(0, wide * scale - width) / 2),
      y: within(y, Math.max(0, high * scale - height) / 2),
      scale,
    }
  }

  function begin(from: Place) {
    start.current = { place: from, fingers: [...fingers.current.values()] }
  }

  function onPointerDown(event: PointerEvent) {
    event.currentTarget.setPointerCapture(event.pointerId)
    fingers.current.set(event.pointerId, { x: event.clientX, y: event.clientY })
    begin(place)
  }

  function onPointerMove(event: PointerEvent) {
    if (!fingers.current.has(event.pointerId)) return
    fingers.current.set(event.pointerId, { x: event.clientX, y: event.clientY })
    const now = [...fingers.current.values()]
    const { place: from, fingers: before } = start.current
    const [to, origin] = [middle(now), middle(before)]
    if (now.length === 1 && from.scale <= 1) {
      if (onDraggedAway) setPlace({ ...fitting, y: from.y + to.y - origin.y })
      return
    }
    const scale = Math.min(2 * covering(), Math.max(smallest, (from.scale * spread(now)) / spread(before)))
    // The part of the photo between the fingers stays there.
    const box = frame.current?.getBoundingClientRect()
    const center = {
      x: (box?.left ?? 0) + (box?.width ?? 0) / 2,
      y: (box?.top ?? 0) + (box?.height ?? 0) / 2,
    }
    const growth = scale / from.scale
    setPlace(
      held({
        x: to.x - center.x - (origin.x - center.x - from.x) * growth,
        y: to.y - center.y - (origin.y - center.y - from.y) * growth,
        scale,
      }),
    )
  }

  function onPointerUp(event: PointerEvent) {
    if (!fingers.current.delete(event.pointerId)) return
    if (fingers.current.size > 0) {
      begin(place)
      return
    }
    if (isZoomed) return
    if (event.type === 'pointerup' && Math.abs(place.y) > farEnough) onDraggedAway?.()
    else setPlace(fitting)
  }

  return {
    isZoomed,
    style: {
      transform: `translate(${place.x}px, ${place.y}px) scale(${place.scale})`,
    } satisfies CSSProperties,
    handlers: {
      onPointerDown,
      onPointerMove,
      onPointerUp,
      onPointerCancel: onPointerUp,
      onDoubleClick: () => setPlace(isZoomed ? fitting : { ...fitting, scale: Math.max(2, covering()) }),
    },
  }
}
