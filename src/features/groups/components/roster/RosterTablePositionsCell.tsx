/*
 * Lets a member's positions be chosen from those of the team's sport and shows the chosen ones as
 * dense tags. The choice passes through useEdit to the roster's edits, which get the complete list
 * of positions, those of other sports included. Members can edit their own row, and coaches any
 * row.
 */
import { OverlayPillMenu } from '../../../../design/menus/OverlayPillMenu'
import { HXColors } from '../../../../design/theme/tokens'
import { reaches } from '../../../memberships/membership'
import { displayName, type User } from '../../../users/user'
import { groupSports } from '../../group'
import { type SportPosition, sportPositions } from '../../sportPosition'
import styles from './RosterTablePositionsCell.module.css'
import { SportPositionTag } from './SportPositionTag'
import { useEdit } from './useEdit'
import type { Roster } from './useRoster'

/** What a member does in the team's sport. Positions that they have in other sports stay as they are. */
export function RosterTablePositionsCell({ user, roster }: { user: User; roster: Roster }) {
  const { sport, userId, role, edits } = roster
  // Typed as a list of SportPosition so that includes takes positions of other sports as well.
  const ofSport: readonly SportPosition[] = groupSports[sport].positions
  const [positions, setPositions] = useEdit(user.positions, (next) => edits.changePositions(user.id, next))
  const entries = ofSport.map((value) => {
    const { label, color } = sportPositions[value]
    return { value, label, backgroundColor: color, textColor: HXColors.textPrimary }
  })
  // The menu knows only this sport's positions, so the others are put back before saving: a rower
  // with coxswain and free who deselects coxswain is left with free.
  return (
    <OverlayPillMenu
      label={`Positions of ${displayName(user)}`}
      entries={entries}
      selectedValues={ofSport.filter((position) => positions.includes(position))}
      enabled={user.id === userId || reaches(role, 'coach')}
      multiSelect
      allowDeselect
      searchHint="Find a position"
      onChanged={(chosen) =>
        setPositions([...positions.filter((position) => !ofSport.includes(position)), ...chosen])
      }
      builder={(chosen) => (
        <span className={styles.tags}>
          {chosen.map(({ value }) => (
            <SportPositionTag key={value} position={value} isDense />
          ))}
        </span>
      )}
    />
  )
}
