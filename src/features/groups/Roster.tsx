import { useCallback, useState } from 'react'
import { useElement } from '../../design/useElement'
import { useWindowSize } from '../../design/windowSize'
import { useNavigation } from '../../navigation'
import { useAppDispatch, useAppSelector } from '../../store/hooks'
import { useLoaded } from '../../store/useLoaded'
import { ProfileRoute } from '../profile/profileRoutes'
import { ListSquads } from '../squads/squadsOperations'
import { LoadingMembers } from '../users/components/LoadingMembers'
import type { User } from '../users/user'
import { ListGroupUsers } from '../users/usersOperations'
import { ListGroupBenchmarks } from '../workouts/workoutsOperations'
import { RosterHeader } from './components/roster/RosterHeader'
import { RosterTabsHeader } from './components/roster/RosterTabsHeader'
import { RosterUsersTable } from './components/roster/RosterUsersTable'
import { type RosterTable, rosterTables, selectSquadTables } from './components/roster/rosterTables'
import { type RosterTab, tabsFor } from './components/roster/rosterTabs'
import { type RosterInfo, useRoster } from './components/roster/useRoster'
import { useRosterColumns } from './components/roster/useRosterColumns'
import { noTeam } from './group'
import { selectSelectedGroup } from './groupsSelectors'
import styles from './Roster.module.css'

/** The selected team's members, as one long page: who they are, and for coaches all that they have to know of them. */
export function Roster() {
  const navigate = useNavigation()
  const group = useAppSelector(selectSelectedGroup)
  // An undefined entry means not loaded yet, while a team with an empty entry counts as known and
  // gets its tables. With no team selected, `noTeam` serves as the key.
  const isKnown = useAppSelector(
    ({ groups }) => groups.groupUsers[groups.selectedGroup ?? noTeam] !== undefined,
  )
  // Kept the same between renders, as long as `navigate` is, because it is passed on into
  // `useRoster`.
  const openProfile = useCallback(
    ({ id: userId }: User) => void navigate.push(ProfileRoute, { userId }),
    [navigate],
  )
  const roster = useRoster(openProfile)
  const { isBiggerThanCompact } = useWindowSize()
  // The element is held as a value and not just as a ref, because the tables get it as a prop. It
  // can be null, so they have to cope without it.
  const [scroller, ref] = useElement()
  const [chosen, setChosen] = useState<RosterTab>('overview')
  const tabs = tabsFor(roster.role)
  // The choice is checked against the role's tabs on every render. If the role changes and the
  // chosen tab is no longer offered, the overview shows, but the choice is kept and returns once
  // the tab does.
  const tab = tabs.includes(chosen) ? chosen : 'overview'
  useLoaded(ListGroupUsers, { groupId: roster.groupId })
  useLoaded(ListSquads, { groupId: roster.groupId })
  // Benchmarks are asked for on their own tab in a wide window. In other cases `false` stands in
  // the arguments' place, since the hook itself can't be called conditionally.
  useLoaded(ListGroupBenchmarks, tab === 'benchmarks' && isBiggerThanCompact ? undefined : false)

  return (
    <section
      ref={ref}
      className={styles.scroller}
      // biome-ignore lint/a11y/noNoninteractiveTabindex: it scrolls, with the keyboard too
      tabIndex={0}
      aria-label="Roster"
    >
      <div className={styles.content}>
        <div className={styles.top}>
          {group && <RosterHeader group={group} />}
          {isBiggerThanCompact && tabs.length > 1 && (
            <RosterTabsHeader tabs={tabs} selected={tab} onTapped={setChosen} />
          )}
        </div>
        {isKnown ? (
          <RosterTabTables tab={tab} roster={roster} scroller={scroller} />
        ) : (
          <div className={styles.middle}>
            <LoadingMembers groupId={roster.groupId} />
          </div>
        )}
      </div>
    </section>
  )
}

interface RosterTabTablesProps {
  tab: RosterTab
  roster: RosterInfo
  scroller: HTMLElement | null
}

function RosterTabTables({ tab, roster, scroller }: RosterTabTablesProps) {
  const columns = useRosterColumns(tab, roster)
  const { isBiggerThanCompact } = useWindowSize()
  // A compact window has no tab bar, yet a tab chosen while it was wide stays selected. This
  // second check on the width then gives the `rosterTables` in place of the squads.
  if (tab === 'squads' && isBiggerThanCompact) return <SquadTables columns={columns} scroller={scroller} />
  return rosterTables.map((table) => (
    <Table key={table.title} table={table} columns={columns} scroller={scroller} />
  ))
}

interface TablesProps {
  columns: ReturnType<typeof useRosterColumns>
  scroller: HTMLElement | null
}

function SquadTables(props: TablesProps) {
  const squads = useAppSelector(selectSquadTables)
  // The id is taken out to serve as the key, so it isn't passed on as a prop. Columns and scroller
  // are the same for every squad.
  return squads.map(({ id, ...table }) => <RosterUsersTable key={id} {...table} {...props} />)
}

interface TableProps extends TablesProps {
  table: RosterTable
}

/**
 * Connects one entry of `rosterTables` to the store, so that a search in one table goes through
 * that table's own action and selector.
 */
function Table({ table, ...props }: TableProps) {
  const dispatch = useAppDispatch()
  const members = useAppSelector(table.selectMembers)
  // No search is undefined in the store but an empty string in the field. The way back is `text ||
  // undefined` below, so clearing the field clears the search too.
  const query = useAppSelector(table.selectQuery) ?? ''
  return (
    <RosterUsersTable
      {...props}
      title={table.title}
      members={members}
      query={query}
      onQueryChanged={(text) => dispatch(table.UpdateSearchQuery(text || undefined))}
    />
  )
}
