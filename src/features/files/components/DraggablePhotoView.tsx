import { type PointerEvent, useRef, useState } from 'react'
import { HXLoadingIndicator } from '../../../design/views/HXLoadingIndicator'
import styles from './DraggablePhotoView.module.css'

interface DraggablePhotoViewProps {
  address: string
  alt: string
  /** Called when the picture was dragged away, up or down. */
  onClose: () => void
}

interface Point {
  readonly x: number
  readonly y: number
}

/** Where the picture lies, from the middle of its frame, and how large: 1 just fits in. */
interface Place extends Point {
  readonly scale: number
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

/** A picture to be looked at closely: two fingers or a double tap enlarge it, dragging it far up or down closes it. */
export function DraggablePhotoView({ address, alt, onClose }: DraggablePhotoViewProps) {
  const frame = useRef<HTMLDivElement>(null)
  const picture = useRef<HTMLImageElement>(null)
  const fingers = useRef(new Map<number, Point>())
  const start = useRef({ place: fitting, fingers: [] as readonly Point[] })
  const [place, setPlace] = useState(fitting)
  const [state, setState] = useState<'loading' | 'shown' | 'failed'>('loading')
  const isZoomed = place.scale > 1

  /** How much larger than fitting it is when it leaves nothing of the frame free. */
  function covering(): number {
    if (!frame.current || !picture.current) return 1
    const { clientWidth: width, clientHeight: height } = frame.current
    const { naturalWidth, naturalHeight } = picture.current
    const [wide, high] = [width / naturalWidth, height / naturalHeight]
    return Math.max(wide, high) / Math.min(wide, high)
  }

  /** No edge of an enlarged picture comes further in than it has to. */
  function held({ x, y, scale }: Place): Place {
    const { clientWidth = 0, clientHeight = 0 } = frame.current ?? {}
    const { naturalWidth = 1, naturalHeight = 1 } = picture.current ?? {}
    const size = scale * Math.min(clientWidth / naturalWidth, clientHeight / naturalHeight)
    return {
      x: within(x, Math.max(0, naturalWidth * size - clientWidth) / 2),
      y: within(y, Math.max(0, naturalHeight * size - clientHeight) / 2),
      scale,
    }
  }

  function begin(from: Place) {
    start.current = { place: from, fingers: [...fingers.current.values()] }
  }

  function onDown(event: PointerEvent) {
    event.currentTarget.setPointerCapture(event.pointerId)
    fingers.current.set(event.pointerId, { x: event.clientX, y: event.clientY })
    begin(place)
  }

  function onMove(event: PointerEvent) {
    if (!fingers.current.has(event.pointerId)) return
    fingers.current.set(event.pointerId, { x: event.clientX, y: event.clientY })
    const now = [...fingers.current.values()]
    const { place: from, fingers: before } = start.current
    const [to, origin] = [middle(now), middle(before)]
    if (now.length === 1 && from.scale <= 1) {
      setPlace({ ...fitting, y: from.y + to.y - origin.y })
      return
    }
    const scale = Math.min(2 * covering(), Math.max(smallest, (from.scale * spread(now)) / spread(before)))
    // What was between the fingers stays there.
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

  function onUp(event: PointerEvent) {
    if (!fingers.current.delete(event.pointerId)) return
    if (fingers.current.size > 0) {
      begin(place)
      return
    }
    if (isZoomed) return
    if (event.type === 'pointerup' && Math.abs(place.y) > farEnough) onClose()
    else setPlace(fitting)
  }

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: its page has buttons for what matters
    <div
      ref={frame}
      className={`${styles.frame} ${isZoomed ? styles.zoomed : ''}`}
      onPointerDown={onDown}
      onPointerMove={onMove}
      onPointerUp={onUp}
      onPointerCancel={onUp}
      onDoubleClick={() => setPlace(isZoomed ? fitting : { ...fitting, scale: Math.max(2, covering()) })}
    >
      {state === 'loading' && <HXLoadingIndicator />}
      {state === 'failed' && <p className={styles.failed}>This picture can’t be shown</p>}
      <img
        ref={picture}
        className={styles.picture}
        src={address}
        alt={alt}
        draggable={false}
        hidden={state !== 'shown'}
        style={{ transform: `translate(${place.x}px, ${place.y}px) scale(${place.scale})` }}
        onLoad={() => setState('shown')}
        onError={() => setState('failed')}
      />
    </div>
  )
}
