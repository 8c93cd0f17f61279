import type { Ref } from 'react'
import { PlainButton } from '../../../design/buttons/PlainButton'
import { FittingText } from '../../../design/text/FittingText'
import { GroupProfilePicture } from '../../groups/components/GroupProfilePicture'
import styles from './GroupSelectionButton.module.css'

interface GroupSelectionButtonProps {
  /** The selected team; without one the button stands for everything that concerns the user. */
  group?: { readonly name: string; readonly picture: string } | undefined
  /** Whether something is unread in another team. */
  hasNews: boolean
  onPressed: () => void
  ref?: Ref<HTMLButtonElement>
}

/** Shows which team is in front, and opens the menu of teams. */
export const GroupSelectionButton = ({ group, hasNews, onPressed, ref }: GroupSelectionButtonProps) => (
  <PlainButton ref={ref} className={styles.button} onClick={onPressed} aria-haspopup="dialog">
    {hasNews && <span className={styles.news} role="img" aria-label="Unread in another team" />}
    {group && <GroupProfilePicture pictureUrl={group.picture} teamName={group.name} size={32} />}
    <FittingText className={styles.title} text={group?.name ?? 'My Feed'} least={12} />
  </PlainButton>
)
