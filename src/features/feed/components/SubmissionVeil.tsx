import { HXLoadingIndicator } from '../../../design/views/HXLoadingIndicator'
import { useAppSelector } from '../../../store/hooks'
import type { Submission } from '../../outbox/outbox'
import { selectSubmissionProgress } from '../../outbox/outboxSelectors'
import styles from './SubmissionVeil.module.css'

/** Lies over a post or workout that is on its way, and says how far it has come. */
export function SubmissionVeil({ submission }: { submission: Submission }) {
  const { type, status } = submission
  const progress = useAppSelector((state) => selectSubmissionProgress(state, submission))
  const isWaiting = type === 'create' && progress === 0
  const isSent = status === 'inProgress'
  const percent = Math.round(progress)
  return (
    <div className={styles.veil}>
      {isSent || isWaiting ? (
        <HXLoadingIndicator color="#fff" />
      ) : (
        <svg className={styles.ring} viewBox="0 0 44 44" aria-hidden="true">
          <circle cx="22" cy="22" r="20" pathLength="100" strokeDasharray={`${progress} 100`} />
        </svg>
      )}
      <p className={styles.text} role="status">
        {isSent
          ? type === 'create'
            ? 'Creating...'
            : 'Updating...'
          : isWaiting
            ? 'Pending...'
            : `Uploading... ${percent}%`}
      </p>
    </div>
  )
}
