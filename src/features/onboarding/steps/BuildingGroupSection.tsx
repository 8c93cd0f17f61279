import { useEffect, useState } from 'react'
import { HXButton } from '../../../design/buttons/HXButton'
import { usePageTitle } from '../../../navigation'
import { useAppSelector } from '../../../store/hooks'
import { GroupProfilePicture } from '../../groups/components/GroupProfilePicture'
import { AnimatedCircleRows } from '../components/AnimatedCircleRows'
import styles from './Steps.module.css'

interface BuildingGroupSectionProps {
  readonly isFounded: boolean
  readonly onNext: () => void
}

/** How long the parts of the team take to appear, in seconds. */
const shortest = 5

/** Shows what a new team gets while it is being founded, one part after the other. */
export function BuildingGroupSection({ isFounded, onNext }: BuildingGroupSectionProps) {
  // As it was entered: the store forgets it once the team is there.
  const [{ name = '', picture }] = useState(useAppSelector(({ groups }) => groups.info))
  const [seconds, setSeconds] = useState(0)
  useEffect(() => {
    const timer = setInterval(() => setSeconds((passed) => passed + 1), 1000)
    return () => clearInterval(timer)
  }, [])
  const isBuilt = isFounded && seconds >= shortest
  usePageTitle(isBuilt ? 'Team space built!' : 'Building your team space')
  return (
    <main className={styles.building}>
      <GroupProfilePicture pictureUrl={picture} teamName={name} radius={100} isCircular />
      <p className={styles.teamName}>{name}</p>
      <AnimatedCircleRows ticked={seconds} isBuilt={isBuilt} />
      <div className={styles.start}>
        {isBuilt && <HXButton type="primary" label="Get Started" onPressed={onNext} />}
      </div>
    </main>
  )
}
