import styles from './EmptyState.module.css'

interface EmptyStateProps {
  image?: string
  title: string
  subtitle?: string
}

/** Says that there is nothing yet, and what to do about it. */
export const EmptyState = ({ image, title, subtitle }: EmptyStateProps) => (
  <div className={styles.box}>
    {image && <img src={image} alt="" width={100} height={100} />}
    <p>{title}</p>
    {subtitle && <p>{subtitle}</p>}
  </div>
)
