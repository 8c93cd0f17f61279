import styles from './TileItem.module.css'

interface TileItemProps {
  label: string
  value: string
  caption?: string | undefined
}

/** One of several figures beside each other, with its label. */
export const TileItem = ({ label, value, caption }: TileItemProps) => (
  <div className={styles.item}>
    <dt>{label}</dt>
    <dd>
      {value}
      {caption && <span className={styles.caption}>{caption}</span>}
    </dd>
  </div>
)
