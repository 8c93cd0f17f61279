import { PlainButton } from '../../design/buttons/PlainButton'
import { HXAppBar } from '../../design/views/HXAppBar'
import { HXDivider } from '../../design/views/HXDivider'
import { HXEmptyState } from '../../design/views/HXEmptyState'
import { Page, PageBody } from '../../design/views/Page'
import { useLeaveGuard, useNavigation, usePage, usePageTitle } from '../../navigation'
import { useAppDispatch, useAppSelector, useAppStore } from '../../store/hooks'
import { useLoaded } from '../../store/useLoaded'
import { GroupProfilePicture } from '../groups/components/GroupProfilePicture'
import { MemberCount } from '../groups/components/MemberCount'
import type { Group } from '../groups/group'
import { CountMembers, SwitchGroup } from '../groups/groupsOperations'
import { selectUserGroups } from '../groups/groupsSelectors'
import { SetTab } from '../home/home'
import { SetSharing } from './chatsOperations'
import { ShareToGroupRoute } from './chatsRoutes'
import { UpdateMessageInfo } from './messagesOperations'
import styles from './ShareToGroupPage.module.css'

/** Chooses the team with which something is shared that came from another app; its chat is chosen next. */
export default function ShareToGroupPage() {
  usePageTitle('Share to')
  const dispatch = useAppDispatch()
  const navigate = useNavigation()
  const { close } = usePage()
  const { getState } = useAppStore()
  const groups = useAppSelector(selectUserGroups)

  useLoaded(CountMembers)

  // Going back shares nothing.
  const discard = () => void dispatch(UpdateMessageInfo({ clearAll: true }))
  useLeaveGuard(() => {
    discard()
    return true
  })

  async function choose({ id: groupId }: Group) {
    close()
    // A page below stays open when the user wants to go on with what is written there.
    if (!(await navigate.toFirstPage())) return discard()
    if (groupId !== getState().groups.selectedGroup) {
      const result = await dispatch(SwitchGroup({ groupId }))
      if (!SwitchGroup.fulfilled.match(result)) return void navigate.push(ShareToGroupRoute)
    }
    dispatch(SetTab('chats'))
    dispatch(SetSharing(true))
  }

  return (
    <Page width="632px">
      <HXAppBar title="Share to:" onBack={navigate.back} bottom={<HXDivider />} />
      <PageBody>
        {groups.length === 0 && <HXEmptyState message="No groups available." />}
        <ul className={styles.groups}>
          {groups.map((group) => (
            <li key={group.id}>
              <PlainButton className={styles.group} onClick={() => void choose(group)}>
                <GroupProfilePicture pictureUrl={group.picture} teamName={group.name} />
                <span>
                  <span className={styles.name}>{group.name}</span>
                  <MemberCount groupId={group.id} />
                </span>
              </PlainButton>
            </li>
          ))}
        </ul>
      </PageBody>
    </Page>
  )
}
