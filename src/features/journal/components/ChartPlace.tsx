import type { ReactNode } from 'react'
import { HXLoadingIndicator } from '../../../design/views/HXLoadingIndicator'
import styles from './ChartPlace.module.css'

/** Holds the place of a chart that isn't there yet. */
export const ChartPlace = ({ children = <HXLoadingIndicator /> }: { children?: ReactNode }) => (
  <div className={styles.place}>{children}</div>
)
