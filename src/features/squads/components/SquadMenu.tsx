import type { ReactNode } from 'react'
import { OverlayPillMenu } from '../../../design/menus/OverlayPillMenu'
import { PillEntry } from '../../../design/menus/PillEntry'
import { HXColors } from '../../../design/theme/tokens'
import { useAppDispatch } from '../../../store/hooks'
import { useEdit } from '../../../store/useEdit'
import { isAuthorized, type MembershipRole } from '../../memberships/membership'
import { UpdateUserSquad } from '../../memberships/membershipsOperations'
import { useSubmit } from '../../outbox/useSubmit'
import { displayName, type User } from '../../users/user'
import { getColorValue, nextSquadColor, type Squad } from '../squad'
import { OverlayEditSquadMenu } from './OverlayEditSquadMenu'
import styles from './SquadMenu.module.css'

interface SquadMenuProps {
  user: User
  team: {
    readonly groupId: number
    readonly squads: readonly Squad[] | undefined
    readonly role: MembershipRole
  }
  /** Draws a field of a form around what is chosen. Without it, the menu suits a table's cell. */
  field?: (chosen: ReactNode) => ReactNode
}

/** A member's squad. Until the team's squads are listed, its name is all that is known. */
export function SquadMenu(props: SquadMenuProps) {
  const { user, team, field } = props
  if (team.squads) return <ListedSquads {...props} squads={team.squads} />
  const name = user.squads.find(({ groupId }) => groupId === team.groupId)?.squadName
  return field?.(name) ?? name
}

interface ListedSquadsProps extends SquadMenuProps {
  squads: readonly Squad[]
}

/** Squads are also made, renamed, coloured and deleted here. */
function ListedSquads({ user, team: { groupId, role }, squads, field }: ListedSquadsProps) {
  const dispatch = useAppDispatch()
  const submit = useSubmit()
  const stored = user.squads.find(({ squadId }) => squads.some(({ id }) => id === squadId))?.squadId
  const [squadId, setSquadId] = useEdit(stored, (next) =>
    dispatch(UpdateUserSquad({ userId: user.id, targetSquadId: next })).unwrap(),
  )
  const entries = squads.map((squad) => ({
    value: squad.id,
    label: squad.name,
    backgroundColor: getColorValue(squad, squads),
    textColor: HXColors.textOnDark,
    iconColor: 'rgb(255 255 255 / 70%)',
  }))
  const freeColor = nextSquadColor(squads)
  return (
    <OverlayPillMenu
      label={`Squad of ${displayName(user)}`}
      entries={entries}
      selectedValues={squadId === undefined ? [] : [squadId]}
      enabled={isAuthorized(role)}
      isField={Boolean(field)}
      allowDeselect
      closeOnSelect
      searchHint="Find or add a squad"
      createLabel="Add squad"
      createColor={freeColor && `#${freeColor}`}
      onCreate={async (name) => {
        const info = { groupId, name, color: freeColor ?? '' }
        const squad = await submit({ parent: 'squad', type: 'create', groupId, info, files: [] })
        // The menu keeps its text for another try.
        if (!squad) throw new Error('The squad wasn’t saved')
        setSquadId((squad as Squad).id)
      }}
      onChanged={([next]) => setSquadId(next)}
      entryMenuBuilder={(id, close) => {
        const squad = squads.find((other) => other.id === id)
        return squad && <OverlayEditSquadMenu squad={squad} onDeleted={close} />
      }}
      builder={([chosen]) => {
        const pill = chosen && <PillEntry entry={chosen} />
        return field?.(pill) ?? <span className={styles.squad}>{pill}</span>
      }}
    />
  )
}
