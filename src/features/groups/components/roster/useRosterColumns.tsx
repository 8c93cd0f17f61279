/*
 * Turns a tab's column names into the columns that HXTable draws. The roster is bound into the
 * cell functions here, so a new roster object makes new columns. The squad column is widened to
 * fit its names, and the benchmarks tab gets the columns of the team's sport at its end.
 */
import { useMemo } from 'react'
import type { HXTableColumnData } from '../../../../design/tables/HXTable'
import { fontFamily } from '../../../../design/theme/tokens'
import { useWindowSize } from '../../../../design/windowSize'
import type { Squad } from '../../../squads/squad'
import type { User } from '../../../users/user'
import { benchmarkColumnsOf } from '../../../workouts/benchmarkTexts'
import { BenchmarkTextCell } from '../../../workouts/components/BenchmarkTextCell'
import type { GroupSport } from '../../group'
import { type RosterColumn, rosterColumns } from './rosterColumns'
import { getColumns, person, type RosterTab } from './rosterTabs'
import type { RosterInfo } from './useRoster'

/** The columns of a tab, in a window of this size. */
export function useRosterColumns(tab: RosterTab, roster: RosterInfo): HXTableColumnData<User>[] {
  const isWide = useWindowSize().isBiggerThanCompact
  return useMemo(() => {
    // In a compact window neither tab nor role makes a difference: there is one column.
    const shown = isWide ? getColumns(tab, roster.role) : (['compactView'] as const)
    const columns = shown.map((value): HXTableColumnData<User> => {
      // The table calls cell with user and index only, so it is taken out here and wrapped below
      // to add the roster in between.
      const { cell, ...column }: RosterColumn = rosterColumns[value]
      return {
        ...column,
        value,
        width: value === 'squad' ? squadWidth(column.width, roster.squads) : column.width,
        isFrozen: person.includes(value),
        cell: (user, index) => cell(user, roster, index),
      }
    })
    return tab === 'benchmarks' && isWide ? [...columns, ...benchmarkColumns(roster.sport)] : columns
  }, [tab, roster, isWide])
}

const benchmarkColumns = (sport: GroupSport) =>
  benchmarkColumnsOf(sport).map(
    (column): HXTableColumnData<User> => ({
      value: column.title,
      title: column.title,
      width: 225,
      cell: ({ id }) => <BenchmarkTextCell userId={id} column={column} />,
    }),
  )

/** Wide enough for every squad's name. */
function squadWidth(least: number, squads: readonly Squad[] = []): number {
  // Without a 2D context the names can't be measured, and the least width stands.
  const canvas = document.createElement('canvas').getContext('2d')
  if (!canvas) return least
  canvas.font = `600 12px ${fontFamily}`
  canvas.letterSpacing = '0.5px'
  // 34 pixels come on top of the text: a name 90.2 wide needs 91 + 34 = 125, more than the
  // column's 106, while one of 60 needs 94 and leaves it at 106. Without squads the least width
  // remains.
  return Math.max(least, ...squads.map(({ name }) => Math.ceil(canvas.measureText(name).width) + 34))
}
