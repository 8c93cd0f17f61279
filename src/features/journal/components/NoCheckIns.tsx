import { HXLoadingIndicator } from '../../../design/views/HXLoadingIndicator'
import { ProfileEmptyState } from '../../users/components/ProfileEmptyState'
import styles from './NoCheckIns.module.css'

interface NoCheckInsProps {
  isLoading: boolean
  userId: number | undefined
}

/** Stands in a chart that has nothing to show yet. */
export const NoCheckIns = ({ isLoading, userId }: NoCheckInsProps) =>
  isLoading ? (
    <HXLoadingIndicator />
  ) : (
    <ProfileEmptyState component="dailyCheckIn" userId={userId} className={styles.empty} />
  )
