import { type ReactNode, useRef } from 'react'
import { ProfileButton } from '../../../design/avatars/ProfileButton'
import { HXAppBar } from '../../../design/views/HXAppBar'
import { useNavigation } from '../../../navigation'
import { useAppSelector } from '../../../store/hooks'
import { selectCurrentUser } from '../../auth/authSelectors'
import { selectSelectedGroup } from '../../groups/groupsSelectors'
import { displayName } from '../../users/user'
import { ProfileSettingsRoute } from '../../users/usersRoutes'
import styles from './FirstTab.module.css'
import { GroupSelectionButton } from './GroupSelectionButton'
import { TeamTooltip } from './TeamTooltip'

interface FirstTabProps {
  openDrawer: () => void
  children: ReactNode
}

/** The frame of the home page's first tab: which team is in front, and the way to the others. */
export function FirstTab({ openDrawer, children }: FirstTabProps) {
  const navigate = useNavigation()
  const teamButton = useRef<HTMLButtonElement>(null)
  const group = useAppSelector(selectSelectedGroup)
  const user = useAppSelector(selectCurrentUser)
  return (
    <div className={styles.tab}>
      <HXAppBar
        title={<GroupSelectionButton ref={teamButton} group={group} onPressed={openDrawer} />}
        actions={
          user && (
            <ProfileButton
              name={displayName(user)}
              imageUrl={user.image}
              label="Settings"
              onTap={() => void navigate.push(ProfileSettingsRoute)}
            />
          )
        }
      />
      {children}
      <TeamTooltip anchor={teamButton} />
    </div>
  )
}
