import ButtonBase from '@mui/material/ButtonBase'
import { useEffect } from 'react'
import { HXAppBar } from '../../design/views/HXAppBar'
import { HXDivider } from '../../design/views/HXDivider'
import { HXEmptyState } from '../../design/views/HXEmptyState'
import { Page, PageBody } from '../../design/views/Page'
import { useLeaveGuard, useNavigation, usePageTitle } from '../../navigation'
import { useAppDispatch, useAppSelector, useAppStore, usePending } from '../../store/hooks'
import { GroupProfilePicture } from '../groups/components/GroupProfilePicture'
import { MemberCount } from '../groups/components/MemberCount'
import type { Group } from '../groups/group'
import { CountMembers, SwitchGroup } from '../groups/groupsOperations'
import { selectUserGroups } from '../groups/groupsSelectors'
import { SetTab } from '../home/home'
import { SetSharing } from './chatsOperations'
import { UpdateMessageInfo } from './messagesOperations'
import styles from './ShareToGroupPage.module.css'

/** Chooses the team with which something is shared that came from another app; its chat is chosen next. */
export default function ShareToGroupPage() {
  usePageTitle('Share to')
  const dispatch = useAppDispatch()
  const navigate = useNavigation()
  const { getState } = useAppStore()
  const groups = useAppSelector(selectUserGroups)
  const isSwitching = usePending(SwitchGroup)

  useEffect(() => void dispatch(CountMembers()), [dispatch])

  // Whoever goes back shares nothing.
  useLeaveGuard(() => {
    dispatch(UpdateMessageInfo({ clearAll: true }))
    return true
  })

  async function choose({ id: groupId }: Group) {
    if (isSwitching) return
    if (groupId !== getState().groups.selectedGroup) {
      const result = await dispatch(SwitchGroup({ groupId }))
      if (!SwitchGroup.fulfilled.match(result)) return
    }
    dispatch(SetTab('chats'))
    dispatch(SetSharing(true))
    navigate.popUntil()
  }

  return (
    <Page width="632px">
      <HXAppBar title="Share to:" onBack={navigate.back} bottom={<HXDivider />} />
      <PageBody>
        {groups.length === 0 && <HXEmptyState message="No groups available." />}
        <ul className={styles.groups}>
          {groups.map((group) => (
            <li key={group.id}>
              <ButtonBase className={styles.group} onClick={() => void choose(group)}>
                <GroupProfilePicture pictureUrl={group.picture} teamName={group.name} />
                <span>
                  <span className={styles.name}>{group.name}</span>
                  <MemberCount groupId={group.id} />
                </span>
              </ButtonBase>
            </li>
          ))}
        </ul>
      </PageBody>
    </Page>
  )
}
