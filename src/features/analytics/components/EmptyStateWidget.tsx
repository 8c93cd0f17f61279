import styles from './EmptyStateWidget.module.css'

interface EmptyStateWidgetProps {
  image?: string
  title: string
  subtitle?: string
}

/** Says that there is nothing yet, and what to do about it. */
export const EmptyStateWidget = ({ image, title, subtitle }: EmptyStateWidgetProps) => (
  <div className={styles.box}>
    {image && <img src={image} alt="" width={100} height={100} />}
    <p>{title}</p>
    {subtitle && <p>{subtitle}</p>}
  </div>
)
