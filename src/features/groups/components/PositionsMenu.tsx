/*
 * Lets people pick a member's positions from those of the team's sport. The member's full list
 * goes through `useEdit`, which gives the value to show and the setter that leads to
 * `changePositions`. The menu sees just the part that belongs to the sport, and the rest is put
 * back on each change. Members can edit their own positions, and others need at least the reach of
 * a coach.
 */
import { OverlayPillMenu } from '../../../design/menus/OverlayPillMenu'
import { HXColors } from '../../../design/theme/tokens'
import { useEdit } from '../../../store/useEdit'
import { reaches } from '../../memberships/membership'
import { displayName } from '../../users/user'
import { groupSports } from '../group'
import { type SportPosition, sportPositions } from '../sportPosition'
import styles from './PositionsMenu.module.css'
import { SportPositionTag } from './SportPositionTag'
import type { MemberMenuProps } from './useTeam'

/** The menu for a member's positions in the team's sport. Those in other sports stay as they are. */
export function PositionsMenu({ user, team: { sport, userId, role, edits }, field }: MemberMenuProps) {
  const ofSport: readonly SportPosition[] = groupSports[sport].positions
  // The whole list is saved, not just the sport's part. If a member has X from another sport and A
  // from this one, and B is chosen in place of A, then A is filtered out, X is kept and [X, B] is
  // saved.
  const [positions, setPositions] = useEdit(user.positions, (next) => edits.changePositions(user.id, next))
  const entries = ofSport.map((value) => {
    const { label, color } = sportPositions[value]
    return { value, label, backgroundColor: color, textColor: HXColors.textPrimary }
  })
  return (
    <OverlayPillMenu
      label={`Positions of ${displayName(user)}`}
      entries={entries}
      selectedValues={ofSport.filter((position) => positions.includes(position))}
      enabled={user.id === userId || reaches(role, 'coach')}
      isField={Boolean(field)}
      multiSelect
      allowDeselect
      searchHint="Find a position"
      onChanged={(chosen) =>
        setPositions([...positions.filter((position) => !ofSport.includes(position)), ...chosen])
      }
      builder={(chosen) => {
        // False when nothing is chosen, which lets `field` tell an empty choice from a row of
        // tags.
        const tags = chosen.length > 0 && (
          <span className={styles.tags}>
            {chosen.map(({ value }) => (
              <SportPositionTag key={value} position={value} isDense={!field} />
            ))}
          </span>
        )
        // With a `field`, that function decides how the tags are framed. Without one the tags
        // stand alone, or an empty span does, so that the menu still has an element to show.
        return field?.(tags) ?? (tags || <span className={styles.tags} />)
      }}
    />
  )
}
