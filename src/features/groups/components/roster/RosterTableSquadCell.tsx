/*
 * Shows which of the team's squads a member is in. Once the squads are loaded it is a menu:
 * choosing an entry enters that squad, deselecting it leaves, and a new name makes a squad and
 * enters it. For roles that isAuthorized refuses, the menu is disabled. Entering and leaving go
 * through useEdit, while a new squad is created through the roster's edits directly.
 */
import { OverlayPillMenu } from '../../../../design/menus/OverlayPillMenu'
import { PillEntryWidget } from '../../../../design/menus/PillEntryWidget'
import { HXColors } from '../../../../design/theme/tokens'
import { isAuthorized } from '../../../memberships/membership'
import { getColorValue, nextSquadColor, type Squad } from '../../../squads/squad'
import { displayName, type User } from '../../../users/user'
import { OverlayEditSquadMenu } from './OverlayEditSquadMenu'
import styles from './RosterTableSquadCell.module.css'
import { useEdit } from './useEdit'
import type { Roster } from './useRoster'

/** A member's squad. Until the team's squads are listed, its name is all that is known. */
export function RosterTableSquadCell({ user, roster }: { user: User; roster: Roster }) {
  const { squads, groupId } = roster
  if (squads) return <SquadMenu user={user} roster={roster} squads={squads} />
  // A member may be in squads of other groups, so the name is looked up by group; without a match
  // the cell stays empty.
  return user.squads.find((squad) => squad.groupId === groupId)?.squadName
}

interface SquadMenuProps {
  user: User
  roster: Roster
  squads: readonly Squad[]
}

/** Squads are also made, renamed, coloured and deleted here. */
function SquadMenu({ user, roster: { role, edits }, squads }: SquadMenuProps) {
  // Squads that aren't in the team's list are passed over, such as those of other groups.
  const stored = user.squads.find(({ squadId }) => squads.some(({ id }) => id === squadId))?.squadId
  // Here undefined stands for no squad, which is what deselecting yields.
  const [squadId, setSquadId] = useEdit(stored, (next) =>
    next === undefined ? edits.leaveSquads(user.id) : edits.enterSquad(user.id, next),
  )
  const entries = squads.map((squad) => ({
    value: squad.id,
    label: squad.name,
    backgroundColor: getColorValue(squad, squads),
    textColor: HXColors.textOnDark,
    iconColor: 'rgb(255 255 255 / 70%)',
  }))
  // There may be no colour left to give, and then a new name makes no squad.
  const freeColor = nextSquadColor(squads)
  return (
    <OverlayPillMenu
      label={`Squad of ${displayName(user)}`}
      entries={entries}
      selectedValues={squadId === undefined ? [] : [squadId]}
      enabled={isAuthorized(role)}
      allowDeselect
      closeOnSelect
      searchHint="Find or add a squad"
      createLabel="Add squad"
      createColor={freeColor && `#${freeColor}`}
      onCreate={async (name) => {
        // The squad has to exist first: its id is what the member enters.
        if (freeColor) setSquadId((await edits.createSquad(name, freeColor)).id)
      }}
      onChanged={([next]) => setSquadId(next)}
      entryMenuBuilder={(id, close) => {
        // A squad that has gone from the list gets no menu.
        const squad = squads.find((other) => other.id === id)
        return squad && <OverlayEditSquadMenu squad={squad} edits={edits} onDeleted={close} />
      }}
      builder={([chosen]) => (
        <span className={styles.squad}>{chosen && <PillEntryWidget entry={chosen} />}</span>
      )}
    />
  )
}
