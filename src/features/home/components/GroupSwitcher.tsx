import { HXButton } from '../../../design/buttons/HXButton'
import { AddIcon, SwapIcon } from '../../../design/icons'
import { HXDropdownMenu } from '../../../design/menus/HXDropdownMenu'
import { useAppDispatch, useAppSelector } from '../../../store/hooks'
import { GroupProfilePicture } from '../../groups/components/GroupProfilePicture'
import { MemberCount } from '../../groups/components/MemberCount'
import type { Group } from '../../groups/group'
import { SwitchGroup } from '../../groups/groupsOperations'
import { selectUserGroups } from '../../groups/groupsSelectors'
import { NotificationBadge } from '../../notifications/components/NotificationBadge'
import { selectGroupUnread, selectOtherGroupsUnread } from '../../notifications/notificationsSelectors'
import styles from './GroupSwitcher.module.css'

interface GroupSwitcherProps {
  onSwitched: () => void
  onAddTeam: () => void
}

/** Shows the selected team, and lets the user go to another one of theirs. */
export function GroupSwitcher({ onSwitched, onAddTeam }: GroupSwitcherProps) {
  const dispatch = useAppDispatch()
  const groups = useAppSelector(selectUserGroups)
  const selected = useAppSelector((state) => state.groups.selectedGroup)
  const others = useAppSelector(selectOtherGroupsUnread)
  return (
    <div className={others > 0 ? styles.hasOthers : styles.switcher}>
      {others > 0 && (
        <span className={styles.others}>
          <NotificationBadge count={others} squareLeftCorners />
        </span>
      )}
      <HXDropdownMenu
        label="Team"
        width="100%"
        leadingIcon={SwapIcon}
        trailingIcon={SwapIcon}
        value={selected}
        entries={groups.map((group) => ({
          value: group.id,
          label: group.name,
          labelView: <GroupEntry group={group} />,
        }))}
        onSelected={(groupId) => {
          onSwitched()
          void dispatch(SwitchGroup({ groupId }))
        }}
        menuHeader={<h2 className={styles.header}>Switch Team</h2>}
        menuFooter={(close) => (
          <div className={styles.footer}>
            <HXButton
              type="outline"
              label="Add a team"
              leadingIcon={AddIcon}
              height={48}
              onPressed={() => {
                close()
                onAddTeam()
              }}
            />
          </div>
        )}
      />
    </div>
  )
}

function GroupEntry({ group }: { group: Group }) {
  const unread = useAppSelector((state) => selectGroupUnread(state, group.id))
  return (
    <span className={styles.entry}>
      <GroupProfilePicture pictureUrl={group.picture} teamName={group.name} />
      <span className={styles.texts}>
        <span className={styles.name}>{group.name}</span>
        <MemberCount groupId={group.id} />
      </span>
      {unread > 0 && <NotificationBadge count={unread} />}
    </span>
  )
}
