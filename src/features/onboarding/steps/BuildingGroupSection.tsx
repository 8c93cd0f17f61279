import { useState } from 'react'
import { HXButton } from '../../../design/buttons/HXButton'
import { usePageTitle } from '../../../navigation'
import { useAppSelector, usePending } from '../../../store/hooks'
import { GroupProfilePicture } from '../../groups/components/GroupProfilePicture'
import { AnimatedCircleRows } from '../components/AnimatedCircleRows'
import { BuildTeam } from '../onboardingOperations'
import styles from './Steps.module.css'

/** Shows what a new team gets while it is being founded. */
export function BuildingGroupSection({ onNext }: { readonly onNext: () => void }) {
  // As it was entered: the store forgets it once the team is there.
  const [{ name = '', picture }] = useState(useAppSelector(({ groups }) => groups.info))
  const isBuilt = !usePending(BuildTeam)
  usePageTitle(isBuilt ? 'Team space built!' : 'Building your team space')
  return (
    <main className={styles.building}>
      <GroupProfilePicture pictureUrl={picture} teamName={name} radius={100} isCircular />
      <p className={styles.teamName}>{name}</p>
      <AnimatedCircleRows isBuilt={isBuilt} />
      <div className={styles.start}>
        {isBuilt && <HXButton type="primary" label="Get Started" onPressed={onNext} />}
      </div>
    </main>
  )
}
