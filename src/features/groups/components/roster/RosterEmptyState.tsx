import styles from './RosterEmptyState.module.css'

/** Stands in a table without members. */
export const RosterEmptyState = ({ isSearching }: { isSearching: boolean }) => (
  <p className={styles.box}>
    {isSearching
      ? 'No Team Members found'
      : 'Looks like no one has this role. Invite team members to get started. People who join your team will appear here.'}
  </p>
)
