import styles from './RosterEmptyState.module.css'

interface RosterEmptyStateProps {
  isSearching: boolean
  /** Whether the table is that of a squad. */
  isSquad: boolean
}

/** Stands in a table without members. */
export const RosterEmptyState = ({ isSearching, isSquad }: RosterEmptyStateProps) => (
  <p className={styles.box}>
    {isSearching
      ? 'No Team Members found'
      : isSquad
        ? 'No one is in this squad yet.'
        : 'Looks like no one has this role. Invite team members to get started. People who join your team will appear here.'}
  </p>
)
