/*
 * Shows a titled value that can't be edited; undefined, an empty text and also the number 0 read
 * as N/A.
 */
import { FieldTitle } from '../../../design/fields/FieldTitle'
import styles from './fields.module.css'

interface ProfileDetailsReadOnlyFieldProps {
  title: string
  value: string | number | undefined
  infoText?: string | undefined
}

export const ProfileDetailsReadOnlyField = ({ title, value, infoText }: ProfileDetailsReadOnlyFieldProps) => (
  <div className={styles.field}>
    <FieldTitle title={title} infoText={infoText} />
    <p className={styles.value}>{value || 'N/A'}</p>
  </div>
)
