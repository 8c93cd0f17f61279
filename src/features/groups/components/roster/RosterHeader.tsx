/*
 * Draws the top of the roster in one of two layouts, chosen by the window's size. The wide one has
 * a heading in place of the team's picture, and both hold the invite button.
 */
import { useWindowSize } from '../../../../design/windowSize'
import type { Group } from '../../group'
import { AboutSection } from '../AboutSection'
import { GroupProfilePicture } from '../GroupProfilePicture'
import { InviteButton } from '../InviteButton'
import styles from './RosterHeader.module.css'

/** Which team it is, and the way to invite others into it. */
export function RosterHeader({ group }: { group: Group }) {
  const { name, picture, description } = group
  // The description's section stays here even without a text, with a dash in it.
  if (useWindowSize().isBiggerThanCompact)
    return (
      <div className={styles.row}>
        <h1 className={styles.title}>Roster</h1>
        <div className={styles.invite}>
          <InviteButton expand={false} />
        </div>
        <div className={styles.about}>
          <AboutSection isTeam text={description || '-'} />
        </div>
      </div>
    )
  // In compact windows an empty description leaves its section out.
  return (
    <div className={styles.column}>
      <GroupProfilePicture teamName={name} pictureUrl={picture} radius={54} isCircular />
      {description && <AboutSection isTeam text={description} />}
      <div className={styles.invite}>
        <InviteButton />
      </div>
    </div>
  )
}
