import { useEffect } from 'react'
import { type ArgsOf, useNavigation, usePage, usePageTitle } from '../../navigation'
import styles from './StreakCompletionCheckPage.module.css'
import { type StreakCompletionCheckRoute, StreakCompletionRoute } from './streaksRoutes'
import { TodayCheck } from './TodayCheck'

/** Says "done" for a moment, and gives way to the streak. */
export default function StreakCompletionCheckPage({
  delayAnimation = false,
}: ArgsOf<typeof StreakCompletionCheckRoute>) {
  usePageTitle('Done')
  const navigate = useNavigation()
  const { isTop } = usePage()
  useEffect(() => {
    if (!isTop) return
    const timer = setTimeout(() => void navigate.replace(StreakCompletionRoute), delayAnimation ? 900 : 300)
    return () => clearTimeout(timer)
  }, [isTop, delayAnimation, navigate])
  return (
    <div className={styles.page}>
      <TodayCheck />
    </div>
  )
}
