import styles from './WellnessPill.module.css'

interface WellnessPillProps {
  text: string | undefined
  emoji?: string
  /** Its fill: `getWellnessResponseColor`. */
  color?: string | undefined
}

/** What somebody picked in a check-in, in its colour. */
export const WellnessPill = ({ text = '-', emoji, color }: WellnessPillProps) => (
  <span className={styles.pill} style={{ background: color }}>
    {emoji && `${emoji} `}
    {text}
  </span>
)
