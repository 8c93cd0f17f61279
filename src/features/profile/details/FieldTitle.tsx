import { HXOverlayButton } from '../../../design/overlays/HXOverlayButton'
import styles from './fields.module.css'

interface FieldTitleProps {
  title: string
  /** Explains the field: Markdown of ours. */
  infoText?: string | undefined
}

/** What stands above a field that isn't typed. */
export const FieldTitle = ({ title, infoText }: FieldTitleProps) => (
  <div className={styles.title}>
    {title}
    {infoText && <HXOverlayButton title={title} text={infoText} alignLeft iconSize={20} />}
  </div>
)
