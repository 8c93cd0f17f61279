import type { ReactNode } from 'react'
import { HXLoadingIndicator } from '../../../design/views/HXLoadingIndicator'
import styles from './ChartPlace.module.css'

interface ChartPlaceProps {
  /** For the chart of mood and sleep, which is lower. */
  hasRatings?: boolean
  children?: ReactNode
}

/** Holds the place of a chart that isn't there yet. */
export const ChartPlace = ({ hasRatings, children = <HXLoadingIndicator /> }: ChartPlaceProps) => (
  <div className={hasRatings ? styles.ratings : styles.place}>{children}</div>
)
