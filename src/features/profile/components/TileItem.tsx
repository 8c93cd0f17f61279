import styles from './TileItem.module.css'

interface TileItemProps {
  label: string
  value: string
  caption?: string | undefined
}

/** One figure of several beside each other. */
export const TileItem = ({ label, value, caption }: TileItemProps) => (
  <div className={styles.item}>
    <dt>{label}</dt>
    <dd>
      {value}
      {caption && <span className={styles.caption}>{caption}</span>}
    </dd>
  </div>
)
