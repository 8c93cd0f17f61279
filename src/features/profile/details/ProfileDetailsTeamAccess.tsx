/*
 * Ends memberships from both sides. On one's own profile it lists the teams, with a button to
 * leave each; on somebody else's it explains the removal and gives coaches the button for it. Both
 * ways ask in a dialog first, then dispatch an operation, and show the button as loading while
 * that is pending. A successful removal also closes the page.
 */
import { HXButton } from '../../../design/buttons/HXButton'
import { showDestructiveDialog } from '../../../design/dialogs/NativeDialog'
import { HXColors } from '../../../design/theme/tokens'
import { usePage } from '../../../navigation'
import { useAppDispatch, useAppSelector, usePending } from '../../../store/hooks'
import { GroupProfilePicture } from '../../groups/components/GroupProfilePicture'
import type { Group } from '../../groups/group'
import { selectGroupId, selectUserGroups } from '../../groups/groupsSelectors'
import { EndMembership, RemoveUserFromGroup } from '../../memberships/membershipsOperations'
import { selectRole } from '../../memberships/membershipsSelectors'
import { displayName, type User } from '../../users/user'
import styles from './ProfileDetailsTeamAccess.module.css'

/** Where people leave their teams, and where coaches take somebody out of theirs. */
export function ProfileDetailsTeamAccess({ user }: { user: User }) {
  const isCurrentUser = useAppSelector(({ auth }) => auth.userId === user.id)
  const isCoach = useAppSelector((state) => selectRole(state) === 'coach')
  // One's own profile comes before the role: coaches looking at themselves get the list of teams,
  // and no button to remove themselves.
  if (isCurrentUser) return <OwnTeams />
  return (
    <div className={styles.access}>
      <p>
        Removing this person from the Team means that you will lose access to his or her personal information.
        However, you have the option to keep training history data.
      </p>
      {isCoach && <RemoveButton user={user} />}
    </div>
  )
}

function OwnTeams() {
  const groups = useAppSelector(selectUserGroups)
  const memberships = useAppSelector((state) => state.memberships.memberships)
  return (
    <div className={styles.access}>
      <p>
        No longer a part of the team? Leave the team to be removed from the Roster on Halvex. Leaving the team
        means your team will lose access to all data related to you. However, your data will not be deleted
        and will remain available to you as an individual.
      </p>
      <ul>
        {memberships.map(({ id, type, parentId }) => {
          // Only for memberships of type 'group' is `parentId` looked up among the teams.
          // Otherwise, or when the team isn't found, this is false or undefined, and React draws
          // neither.
          const group = type === 'group' && groups.find((each) => each.id === parentId)
          return group && <TeamRow key={id} group={group} membershipId={id} />
        })}
      </ul>
    </div>
  )
}

/** A team that can be left. After the last one, the app leads to its first page by itself. */
function TeamRow({ group, membershipId }: { group: Group; membershipId: number }) {
  const dispatch = useAppDispatch()
  // One object serves both the pending id and the dispatch, so the two can't drift apart. `as
  // const` keeps the reason a literal instead of any string.
  const ending = { id: membershipId, reason: 'left' } as const
  // Asked for with this membership's own arguments, so that leaving one team doesn't show the
  // buttons of the other rows as loading.
  const isLeaving = usePending(EndMembership.pendingId(ending))

  async function leave() {
    const isSure = await showDestructiveDialog({
      title: 'Leave Team',
      message: 'Are you sure you want to leave the team? You will not be able to undo this action.',
      label: 'Leave',
    })
    // Nothing waits for the result here: the list is drawn from the memberships in the store, so
    // the row goes when its membership does.
    if (isSure) void dispatch(EndMembership(ending))
  }

  return (
    <li className={styles.team}>
      <GroupProfilePicture pictureUrl={group.picture} teamName={group.name} />
      <span className={styles.name}>{group.name}</span>
      <DangerButton label="Leave Team" isLoading={isLeaving} onPressed={leave} />
    </li>
  )
}

function RemoveButton({ user }: { user: User }) {
  const dispatch = useAppDispatch()
  const { close } = usePage()
  const groupId = useAppSelector(selectGroupId)
  // Given the operation as a whole, without arguments, unlike in the rows of teams: there is a
  // single button for removing.
  const isRemoving = usePending(RemoveUserFromGroup)
  const name = displayName(user)

  async function remove() {
    const isSure = await showDestructiveDialog({
      title: 'Remove from Team',
      message: `Are you sure you want to remove ${name} from your team? You will not be able to undo this action.`,
      label: 'Delete',
    })
    // A cancelled dialog ends here, before anything is dispatched.
    if (!isSure) return
    const result = await dispatch(RemoveUserFromGroup({ userId: user.id, groupId, removeData: false }))
    // A dispatched operation resolves even when it has failed, so the result is matched first.
    // After a failure the page stays open and the button can be pressed again.
    if (RemoveUserFromGroup.fulfilled.match(result)) close()
  }

  return <DangerButton label={`Remove ${name} from Team`} isLoading={isRemoving} onPressed={remove} />
}

interface DangerButtonProps {
  label: string
  isLoading: boolean
  onPressed: () => void
}

/**
 * Gives leaving and removing the same look. The props are spread first, so the fixed ones after
 * them would win over any of the same name.
 */
const DangerButton = (props: DangerButtonProps) => (
  <HXButton
    {...props}
    type="tertiary"
    color={HXColors.error}
    textColor={HXColors.error}
    height={48}
    expand={false}
  />
)
