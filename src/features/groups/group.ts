import type { SportPosition } from './sportPosition'

interface Sport {
  readonly label: string
  /** The positions that athletes of the sport can have, in the order in which they are shown. */
  readonly positions: readonly SportPosition[]
}

const trackPositions: readonly SportPosition[] = [
  'sprints',
  'middleDistance',
  'distance',
  'hurdles',
  'jumps',
  'throws',
  'multi',
]

export const groupSports = {
  rowing: {
    label: 'Rowing',
    positions: ['port', 'starboard', 'sculling', 'coxswain', 'bowSteer'],
  },
  running: { label: 'Running', positions: trackPositions },
  swimming: {
    label: 'Swimming',
    positions: ['free', 'breast', 'back', 'fly', 'im', 'dive'],
  },
  other: { label: 'Other', positions: trackPositions },
} as const satisfies Record<string, Sport>

export type GroupSport = keyof typeof groupSports
export type GroupAge = 'junior' | 'collegiate' | 'masters' | 'national'
export type GroupGender = 'men' | 'women' | 'mixed'
export type GroupPermission = 'private' | 'hidden' | 'public'

/** A team: everything else happens within one. */
export interface Group {
  readonly id: number
  readonly name: string
  /** The code by which people find the team and join. */
  readonly teamCode: string
  readonly founder: number
  readonly permission: GroupPermission
  readonly description: string
  /** An address; empty while the team has no picture. */
  readonly picture: string
  readonly paceMethod: string
  readonly sport: GroupSport
  readonly age?: GroupAge
  readonly gender?: GroupGender
  readonly createdAt: number
  readonly updatedAt: number
  readonly timezone: string
  readonly isActive: boolean
}

/** Stands in for the id of a team where there is none: no team has it, and the lists of whoever has no team lie there. */
export const noTeam = 0

/** What can be edited of a team. */
export type GroupInfo = Partial<Pick<Group, 'name' | 'description' | 'picture' | 'sport'>>

/** A team to be founded. Its code stays the same for every try, by which the gateway founds it once. */
export type NewGroup = GroupInfo & Partial<Pick<Group, 'teamCode'>>

/** The fields that `info` changes in the team; nothing when there is nothing to save. */
export function changesOf(group: GroupInfo, info: GroupInfo): GroupInfo | undefined {
  const { sport, picture } = info
  const name = info.name?.trim()
  const description = info.description?.trim()
  const changes: GroupInfo = {
    ...(name !== undefined && name !== (group.name ?? '').trim() && { name }),
    ...(description !== undefined && description !== (group.description ?? '').trim() && { description }),
    ...(sport !== undefined && sport !== group.sport && { sport }),
    ...(picture !== undefined && picture !== (group.picture ?? '') && { picture }),
  }
  return Object.keys(changes).length > 0 ? changes : undefined
}
