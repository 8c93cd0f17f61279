interface Size {
  readonly width: number
  readonly height: number
}

interface Box {
  readonly left: number
  readonly top: number
  readonly right: number
  readonly bottom: number
}

/** Where the upper left corner of something that belongs to `anchor` goes, within a window of the size `room`. */
export type Place = (anchor: Box, size: Size, room: Size) => { readonly left: number; readonly top: number }

/** The first of `wishes` that keeps the whole length in the room, or else as far down as it fits. */
function firstFitting(length: number, room: number, ...wishes: number[]): number {
  const fits = (start: number) => start >= 0 && start + length <= room
  return wishes.find(fits) ?? Math.max(0, room - length)
}

const within = (start: number, length: number, room: number): number =>
  Math.max(0, Math.min(start, room - length))

/** Under the anchor, or above it where there is more room. */
export const below =
  (gap: number, leftOf = (anchor: Box, _size: Size): number => anchor.left): Place =>
  (anchor, size, room) => ({
    left: within(leftOf(anchor, size), size.width, room.width),
    top: firstFitting(size.height, room.height, anchor.bottom + gap, anchor.top - gap - size.height),
  })

/** Over the anchor, moved by the offset; near the bottom it grows upwards from the anchor's lower edge. */
export const over =
  (x: number, y: number): Place =>
  (anchor, size, room) => ({
    left: within(anchor.left + x, size.width, room.width),
    top: firstFitting(size.height, room.height, anchor.top + y, anchor.top, anchor.bottom - size.height - y),
  })
