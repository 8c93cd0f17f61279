import { initialsOf } from '../../design/avatars/initials'
import { fontFamily, HXColors, HXPalette } from '../../design/theme/tokens'
import { now } from '../../lib/now'
import { canvasFile } from '../files/canvasFile'
import { displayName, type User } from '../users/user'
import { boatTypes, type Lineup, seatNumber } from './lineup'

const space = 8
const titleHeight = 48
const rowHeight = 56
const pictureSize = 28
/** Phones refuse to draw more, in pixels. */
const largestArea = 16_000_000

interface Board {
  readonly lineups: readonly Lineup[]
  readonly users: Readonly<Record<number, User>>
  readonly isRowing: boolean
  readonly screenWidth: number
}

interface Card {
  readonly lineup: Lineup
  readonly x: number
  readonly y: number
  readonly width: number
  readonly height: number
}

interface Layout {
  readonly cards: readonly Card[]
  /** Of all of them together. */
  readonly width: number
  readonly height: number
}

/** Line-ups in rows, as many side by side as fit a screen; those without a seat are left out. */
export function layOut(lineups: readonly Lineup[], screenWidth: number): Layout {
  const columns = Math.max(1, Math.floor(screenWidth / 320))
  const cardWidth = (screenWidth - space * (columns - 1)) / columns
  const cards: Card[] = []
  let top = 0
  let bottom = 0
  for (const [index, lineup] of lineups.filter(({ uids }) => uids.length > 0).entries()) {
    const column = index % columns
    if (column === 0 && index > 0) top = bottom + space
    const height = titleHeight + lineup.uids.length * rowHeight + space
    cards.push({ lineup, x: column * (cardWidth + space), y: top, width: cardWidth, height })
    bottom = Math.max(bottom, top + height)
  }
  const width = Math.min(columns, cards.length) * (cardWidth + space) - space
  return { cards, width, height: bottom }
}

/** The board as people in a chat get to see it; nothing when nobody could sit in it. */
export async function drawBoard({ lineups, users, isRowing, screenWidth }: Board): Promise<File | undefined> {
  const { cards, width, height } = layOut(lineups, screenWidth)
  if (cards.length === 0) return undefined
  const seated = new Set(cards.flatMap(({ lineup }) => lineup.uids))
  const pictures = new Map<string, HTMLImageElement | undefined>()
  const addresses = new Set([...seated].flatMap((uid) => users[uid ?? 0]?.image ?? []))
  await Promise.all([
    document.fonts.load(`500 14px ${fontFamily}`),
    ...[...addresses].map(async (address) => pictures.set(address, await loadPicture(address))),
  ])

  const canvas = document.createElement('canvas')
  const scale = Math.min(Math.max(window.devicePixelRatio, 2), Math.sqrt(largestArea / (width * height)))
  canvas.width = Math.floor(width * scale)
  canvas.height = Math.floor(height * scale)
  const context = canvas.getContext('2d')
  if (!context) throw new Error('This device can’t draw pictures')
  context.scale(scale, scale)
  context.fillStyle = HXColors.background
  context.fillRect(0, 0, width, height)
  context.textBaseline = 'middle'
  for (const card of cards) drawCard(context, card, { users, isRowing, screenWidth, pictures })

  return canvasFile(canvas, `image_${now()}.png`, 'image/png')
}

interface Known extends Omit<Board, 'lineups'> {
  readonly pictures: ReadonlyMap<string, HTMLImageElement | undefined>
}

function drawCard(
  context: CanvasRenderingContext2D,
  card: Card,
  { users, isRowing, screenWidth, pictures }: Known,
) {
  const { lineup, x, y, width, height } = card
  // Where a card is as wide as the screen, so are its seats, as on the board itself.
  const widestSeat = width < screenWidth ? 280 : width
  const { name = '', boatType, uids } = lineup
  box(context, { x: x + 0.5, y: y + 0.5, width: width - 1, height: height - 1 }, { edge: HXColors.border })

  const boat = boatType && boatTypes[boatType]
  const title = { x: x + space, y: y + titleHeight / 2, size: 16 }
  const titleWidth = text(context, name, { ...title, width: width - 2 * space - (boat ? 48 : 0) })
  if (boat) {
    const chip = { x: title.x + titleWidth + space, y: title.y - 11, width: 36, height: 22 }
    box(context, chip, { fill: HXPalette.neutral[800], radius: 11 })
    context.textAlign = 'center'
    text(context, boat, { x: chip.x + 18, y: title.y, width: 36, size: 12, color: HXColors.textOnDark })
    context.textAlign = 'start'
  }
  context.fillStyle = HXColors.border
  context.fillRect(x, y + titleHeight - 1, width, 1)

  for (const [index, uid] of uids.entries()) {
    const middle = y + titleHeight + space / 2 + (index + 0.5) * rowHeight
    const label = seatNumber(index, uids.length, isRowing && boatType !== undefined)
    text(context, label, { x: x + 16, y: middle, width: 20, size: 14, color: HXColors.textTertiary })
    const seat = { x: x + 40, y: middle - 24, width: Math.min(widestSeat, width - 40) - space, height: 48 }
    const user = users[uid ?? 0]
    if (!user) {
      box(context, seat, { fill: HXPalette.neutral[50] })
      text(context, 'Empty', {
        x: seat.x + 12,
        y: middle,
        width: 200,
        size: 14,
        color: HXColors.textTertiary,
      })
      continue
    }
    box(context, seat, { fill: HXColors.background, edge: HXColors.border })
    const picture = { x: seat.x + space, y: middle - pictureSize / 2, size: pictureSize }
    drawPicture(context, picture, displayName(user), pictures.get(user.image ?? ''))
    const start = picture.x + pictureSize + space
    text(context, displayName(user), {
      x: start,
      y: middle,
      width: seat.x + seat.width - start - space,
      size: 14,
      weight: 500,
    })
  }
}

interface Place {
  readonly x: number
  readonly y: number
  readonly width: number
  readonly height: number
}

interface Paint {
  readonly fill?: string
  readonly edge?: string
  readonly radius?: number
}

function box(context: CanvasRenderingContext2D, place: Place, { fill, edge, radius = 8 }: Paint) {
  context.beginPath()
  context.roundRect(place.x, place.y, place.width, place.height, radius)
  if (fill) context.fillStyle = fill
  if (fill) context.fill()
  if (edge) context.strokeStyle = edge
  if (edge) context.stroke()
}

interface Line {
  readonly x: number
  readonly y: number
  /** The room that the text may take; the rest gives way to an ellipsis. */
  readonly width: number
  readonly size: number
  readonly weight?: number
  readonly color?: string
}

/** Writes one line, and answers how wide it is. */
function text(context: CanvasRenderingContext2D, words: string, line: Line): number {
  const { x, y, width, size, weight = 400, color = HXColors.textPrimary } = line
  context.font = `${weight} ${size}px ${fontFamily}`
  context.fillStyle = color
  const letters = [...words]
  let shown = words
  while (letters.length > 0 && context.measureText(shown).width > width) {
    letters.pop()
    shown = `${letters.join('').trimEnd()}…`
  }
  context.fillText(shown, x, y)
  return context.measureText(shown).width
}

interface Spot {
  readonly x: number
  readonly y: number
  readonly size: number
}

/** Somebody's picture in a circle, or their initials. */
function drawPicture(
  context: CanvasRenderingContext2D,
  { x, y, size }: Spot,
  name: string,
  picture: HTMLImageElement | undefined,
) {
  const { initials, color } = initialsOf(name)
  context.save()
  context.beginPath()
  context.arc(x + size / 2, y + size / 2, size / 2, 0, 2 * Math.PI)
  context.clip()
  if (picture) {
    const side = Math.min(picture.naturalWidth, picture.naturalHeight)
    const [left, top] = [(picture.naturalWidth - side) / 2, (picture.naturalHeight - side) / 2]
    context.drawImage(picture, left, top, side, side, x, y, size, size)
  } else {
    context.fillStyle = color
    context.fillRect(x, y, size, size)
    context.textAlign = 'center'
    text(context, initials, {
      x: x + size / 2,
      y: y + size / 2,
      width: size,
      size: 11,
      color: HXColors.textOnDark,
    })
  }
  context.restore()
}

/** Nothing for a picture that can't be had soon: the initials do as well. */
async function loadPicture(address: string): Promise<HTMLImageElement | undefined> {
  let path: string | undefined
  try {
    const response = await fetch(address, { signal: AbortSignal.timeout(4000) })
    if (!response.ok) return undefined
    // From the page's own memory, so that the canvas may be read afterwards.
    path = URL.createObjectURL(await response.blob())
    const picture = new Image()
    picture.src = path
    await picture.decode()
    return picture
  } catch {
    return undefined
  } finally {
    if (path) URL.revokeObjectURL(path)
  }
}
