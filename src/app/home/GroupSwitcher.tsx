import { HXButton } from '../../design/buttons/HXButton'
import { AddIcon, SwapIcon } from '../../design/icons'
import { HXDropdownMenu } from '../../design/menus/HXDropdownMenu'
import { GroupProfilePicture } from '../../features/groups/components/GroupProfilePicture'
import type { Group } from '../../features/groups/group'
import { SwitchGroup } from '../../features/groups/groupsOperations'
import { selectActiveUserGroups, selectUserGroups } from '../../features/groups/groupsSelectors'
import { useAppDispatch, useAppSelector } from '../../store/hooks'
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
  return (
    <HXDropdownMenu
      label="Team"
      width="100%"
      leadingIcon={SwapIcon}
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
  )
}

function GroupEntry({ group }: { group: Group }) {
  const users = useAppSelector((state) => selectActiveUserGroups(state)[group.id])
  return (
    <span className={styles.entry}>
      <GroupProfilePicture pictureUrl={group.picture} teamName={group.name} />
      <span className={styles.texts}>
        <span className={styles.name}>{group.name}</span>
        <span className={styles.members}>
          {users ? `${users.length} members` : <span className={styles.loading} />}
        </span>
      </span>
    </span>
  )
}
