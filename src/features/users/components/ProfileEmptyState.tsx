import { useAppSelector } from '../../../store/hooks'
import {
  getEmptyStateText,
  type ProfileActivityComponent,
  type ProfileDashboardComponent,
  profileActivityComponents,
  profileDashboardComponents,
} from '../profileComponents'
import { selectUser } from '../usersSelectors'
import styles from './ProfileEmptyState.module.css'

interface ProfileEmptyStateProps {
  /** Whose data is missing. */
  userId?: number
  component?: Exclude<ProfileDashboardComponent, 'coachNotes'> | ProfileActivityComponent
  /** Changes the text before it is shown. */
  textBuilder?: (text: string) => string
  /** Says how large it may get. */
  className?: string | undefined
}

const components = { ...profileDashboardComponents, ...profileActivityComponents }

/** Says what to do so that a part of somebody's profile gets filled. */
export function ProfileEmptyState({
  userId,
  component,
  textBuilder = (text) => text,
  className,
}: ProfileEmptyStateProps) {
  const name = useAppSelector((state) =>
    userId === undefined || userId === state.auth.userId ? undefined : selectUser(state, userId)?.firstName,
  )
  const text = component ? getEmptyStateText(components[component], name) : 'No data available'
  return <p className={`${styles.panel} ${className ?? ''}`}>{textBuilder(text)}</p>
}
