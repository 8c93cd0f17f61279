import { HXButton } from '../../../design/buttons/HXButton'
import { LoadingIndicatorPage } from '../../../design/views/LoadingIndicatorPage'
import { StepFrame } from '../../../design/views/StepFrame'
import { useAppDispatch, useAppSelector, usePending } from '../../../store/hooks'
import { GroupProfilePicture } from '../../groups/components/GroupProfilePicture'
import type { StepProps } from '../flow'
import { JoinTeam } from '../onboardingOperations'
import styles from './Steps.module.css'

/** Shows the team that was found, and lets somebody become a member. */
export function GroupFoundSection({ onNext, onBack }: StepProps) {
  const dispatch = useAppDispatch()
  const group = useAppSelector(({ groups }) => groups.groups[groups.groupJoiningInfo?.id ?? 0])
  const isJoining = usePending(JoinTeam)
  if (!group) return <LoadingIndicatorPage />

  async function join(groupId: number) {
    if (JoinTeam.fulfilled.match(await dispatch(JoinTeam({ groupId })))) onNext()
  }

  return (
    <StepFrame
      title="Team Found!"
      onBack={onBack}
      bottom={
        <HXButton type="primary" label="Join Team" isLoading={isJoining} onPressed={() => join(group.id)} />
      }
    >
      {/* The frame takes its subtitle as Markdown, which no team's name may be. */}
      <p className={styles.subtitle}>You are about to join {group.name}</p>
      <div className={styles.team}>
        <p className={styles.teamName}>{group.name}</p>
        <GroupProfilePicture pictureUrl={group.picture} teamName={group.name} radius={100} isCircular />
      </div>
    </StepFrame>
  )
}
