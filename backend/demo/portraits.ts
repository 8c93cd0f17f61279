import type { HttpHandler } from '../http'
import { png } from './png'

const backgrounds = ['#cdfdff', '#fdecc8', '#d0f7ec', '#fee4e2', '#e6ccf0', '#ccf1e0']
const skins = ['#f2d0b1', '#e0ac85', '#c68a5f', '#9a6240', '#6e432a']
const hairs = ['#2b1d14', '#5b3a21', '#a8692e', '#d9b166', '#3d2a1e', '#1a1a1a']
const grey = '#8c8c8c'
const shirts = ['#0099ba', '#f9a61a', '#1a8776', '#db3127', '#10627a', '#8100b4']

const pick = (choices: readonly string[], seed: number) => choices[seed % choices.length] ?? grey

type Covers = (x: number, y: number) => boolean

const ellipse =
  (left: number, top: number, width: number, height = width): Covers =>
  (x, y) =>
    ((x - left) / width) ** 2 + ((y - top) / height) ** 2 < 1
const box =
  (left: number, top: number, right: number, bottom: number): Covers =>
  (x, y) =>
    x > left && x < right && y > top && y < bottom
const either =
  (...parts: readonly Covers[]): Covers =>
  (x, y) =>
    parts.some((covers) => covers(x, y))

/** A face made of a few shapes, always the same one for the same number; each lies on top of those before it. */
function shapesOf(seed: number, isGrey: boolean): readonly (readonly [color: string, covers: Covers])[] {
  const skin = pick(skins, seed * 7 + 3)
  const hair = isGrey ? grey : pick(hairs, seed * 5 + 1)
  const isLong = seed % 2 === 0
  const parting = isLong ? 44 : 50
  const head = ellipse(48, 42, 18, 22)
  const [left, right] = [ellipse(parting, 42, 14, 12), ellipse(parting, 42, 66 - parting, 12)]
  const forehead: Covers = (x, y) => (x < parting ? left : right)(x, y)
  return [
    [pick(backgrounds, seed), () => true],
    [hair, isLong ? either(ellipse(48, 44, 24), box(24, 44, 72, 70)) : () => false],
    [pick(shirts, seed * 3), ellipse(48, 96, 34, 27)],
    [skin, either(box(40, 58, 56, 71), ellipse(48, 71, 8), ellipse(48, 44, 17, 20))],
    [hair, (x, y) => y < 42 && head(x, y) && !forehead(x, y)],
    ['#1a1a1a', either(ellipse(41.5, 45, 1.8), ellipse(54.5, 45, 1.8))],
    ['#1a1a1a', (x, y) => x > 41.5 && x < 54.5 && Math.abs(y - 54 - ((x - 42) * (54 - x)) / 14.4) < 0.9],
  ]
}

/** In pixels, two for each unit of the shapes. */
const size = 192

/** Drawn here, because a browser takes as long for a small SVG as for a whole page, which people's photos don't cost it. */
function portrait(seed: number, isGrey: boolean): Buffer {
  const shapes = shapesOf(seed, isGrey)
    .map(([color, covers]) => ({ color: Buffer.from(color.slice(1), 'hex'), covers }))
    .reverse()
  // Each row begins with the way in which it is packed: none.
  const rows = Buffer.alloc(size * (1 + size * 3))
  for (let row = 0; row < size; row++)
    for (let column = 0; column < size; column++) {
      let [red, green, blue] = [0, 0, 0]
      // Four places in each pixel make smooth edges.
      for (let place = 0; place < 4; place++) {
        const [x, y] = [(column + 0.25 + (place % 2) / 2) / 2, (row + 0.25 + (place >> 1) / 2) / 2]
        const [r = 0, g = 0, b = 0] = shapes.find(({ covers }) => covers(x, y))?.color ?? []
        red += r
        green += g
        blue += b
      }
      rows.set([red / 4, green / 4, blue / 4], row * (1 + size * 3) + 1 + column * 3)
    }
  return png(size, rows)
}

export const portraitPath = (seed: number, isGrey = false) =>
  `/demo/portraits/${seed}${isGrey ? '-grey' : ''}.png`

/** So many differ; then the colors come together again. */
const differing = 30

/** Those that somebody has seen. */
const drawn = new Map<string, Buffer>()

/** The pictures of the demo team's people. */
export const portraits: HttpHandler = (_, response, url) => {
  // Older demo teams have them under another ending.
  const [, seed, grey] = /^\/demo\/portraits\/(\d{1,4})(-grey)?\.(?:png|svg)$/.exec(url.pathname) ?? []
  if (!seed) return false
  const face = Number(seed) % differing
  const key = grey ? `${face}-grey` : `${face}`
  const picture = drawn.get(key) ?? portrait(face, Boolean(grey))
  drawn.set(key, picture)
  response.writeHead(200, { 'content-type': 'image/png', 'cache-control': 'public, max-age=86400' })
  response.end(picture)
  return true
}
