import { HXPalette } from '../../design/theme/tokens'

const { primary, neutral, orange, red, teal } = HXPalette

/** The positions of athletes. `label` is also how one is stored, `letters` its short form on a boat's seats. */
export const sportPositions = {
  port: { label: 'Port', letters: 'P', color: red[100] },
  starboard: { label: 'Starboard', letters: 'S', color: teal[100] },
  sculling: { label: 'Scull', letters: 'X', color: orange[100] },
  coxswain: { label: 'Cox', letters: 'C', color: primary[100] },
  bowSteer: { label: 'Bow Steer', letters: 'B', color: neutral[100] },
  free: { label: 'Free', letters: 'F', color: primary[50] },
  breast: { label: 'Breast', letters: 'B', color: primary[50] },
  back: { label: 'Back', letters: 'BK', color: primary[50] },
  fly: { label: 'Fly', letters: 'FL', color: primary[50] },
  im: { label: 'IM', letters: 'IM', color: primary[50] },
  dive: { label: 'Dive', letters: 'D', color: primary[50] },
  sprints: { label: 'Sprints', letters: 'SP', color: primary[50] },
  middleDistance: { label: 'Middle Distance', letters: 'MD', color: primary[50] },
  distance: { label: 'Distance', letters: 'D', color: primary[50] },
  hurdles: { label: 'Hurdles', letters: 'H', color: primary[50] },
  jumps: { label: 'Jumps', letters: 'J', color: primary[50] },
  throws: { label: 'Throws', letters: 'T', color: primary[50] },
  multi: { label: 'Multi', letters: 'M', color: primary[50] },
} as const

export type SportPosition = keyof typeof sportPositions

const byLabel = new Map(
  Object.entries(sportPositions).map(([position, { label }]) => [label as string, position as SportPosition]),
)

/** The position with exactly this label. */
export const positionFrom = (label: string): SportPosition | undefined => byLabel.get(label)
