/** A named, coloured part of a team. */
export interface Squad {
  readonly id: number
  readonly groupId: number
  readonly name: string
  /** Six hexadecimal digits; `noColor` while none was chosen. */
  readonly color: string
  /** Set for squads that were made for a campaign. */
  readonly campaignId?: number
  readonly uid: number
  readonly lastModifiedByUid: number
  readonly createdAt: number
  readonly updatedAt: number
}

/** A squad that is yet to be made. */
export type NewSquad = Pick<Squad, 'groupId' | 'name' | 'color'>

declare module '../outbox/outbox' {
  interface SubmissionInfos {
    /** With the stored one that it changes. */
    squad: NewSquad & { readonly before?: Squad }
  }
}

/** A change of a squad, with the one that its form began with. */
export interface SquadChange {
  readonly before: Squad
  readonly info: Partial<Pick<Squad, 'name' | 'color'>>
}

const noColor = 'FFFFFF'

/** The colours a squad can be given, in the order in which new squads get them. */
export const SquadColor = {
  darkBlue: '0D53AD',
  lightBlue: '3FC7FF',
  darkGreen: '17746E',
  green: '058B0B',
  darkYellow: 'FFBA05',
  orange: 'D34606',
  darkRed: 'B20F44',
  marron: 'AE0B82',
  purple: '6034B1',
  darkGrey: '62686E',
} as const

/** The first colour that no squad of the team has; without one there is no room for another squad. */
export function nextSquadColor(squads: readonly Squad[]): string | undefined {
  return Object.values(SquadColor).find((hex) => squads.every(({ color }) => color !== hex))
}

const fallbackColors = [
  'F6A628',
  '469752',
  '006471',
  '0099BA',
  '00CAB3',
  'AFEE82',
  'BA1B1B',
  '8A3174',
  '344A71',
]

const hasColor = ({ color }: Squad) => color !== noColor && /^[0-9a-f]{6}$/i.test(color)

/**
 * The colour that a squad is drawn in, as CSS. Squads without one get different colours by their place among the
 * squads shown together, and none that a neighbour was given.
 */
export function getColorValue(squad: Squad, squads: readonly Squad[]): string {
  if (hasColor(squad)) return `#${squad.color}`
  const used = new Set(squads.filter(hasColor).map(({ color }) => color.toUpperCase()))
  const unused = fallbackColors.filter((color) => !used.has(color))
  const offered = unused.length > 0 ? unused : fallbackColors
  const position = squads.filter((other) => !hasColor(other)).findIndex(({ id }) => id === squad.id)
  return `#${offered.at(position % offered.length)}`
}
