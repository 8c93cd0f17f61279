import Tab from '@mui/material/Tab'
import Tabs from '@mui/material/Tabs'
import { useState } from 'react'
import { HXEmptyState } from '../../../design/views/HXEmptyState'
import { HXPlainSection } from '../../../design/views/HXPlainSection'
import { useWindowSize } from '../../../design/windowSize'
import { useAppSelector } from '../../../store/hooks'
import styles from './EventWorkoutResults.module.css'
import { EventWorkoutResultsTable } from './EventWorkoutResultsTable'
import { selectEventWorkoutResults } from './eventResultsSelectors'
import { type EventWorkoutResultsTab, eventWorkoutResultsTabs } from './eventWorkoutResults'

const emptyTexts: Readonly<Record<EventWorkoutResultsTab, string>> = {
  assigned: 'Nobody has logged the workout of this event yet',
  modified: 'Nobody has logged another workout for this event',
  noWorkout: 'Everybody has logged a workout',
}

interface EventWorkoutResultsProps {
  calendarId: number
  /** The element that scrolls the page. */
  scroller: HTMLElement | null
}

/** Who did the workout of an event, who did another one, and who did none. */
export function EventWorkoutResults({ calendarId, scroller }: EventWorkoutResultsProps) {
  const [tab, setTab] = useState<EventWorkoutResultsTab>('assigned')
  const results = useAppSelector((state) => selectEventWorkoutResults(state, calendarId))
  const isWide = useWindowSize().isBiggerThanMedium
  const entries = results[tab]

  function open(next: EventWorkoutResultsTab) {
    setTab(next)
    scroller?.scrollTo({ left: 0 })
  }
  const labelOf = (value: string, label: string) =>
    isWide ? (
      <span className={styles.label}>
        {label}
        <span className={styles.count}>{results[value as EventWorkoutResultsTab].length}</span>
      </span>
    ) : (
      label
    )
  return (
    <section className={styles.results} aria-label="Workout Results">
      <div className={styles.head}>
        <HXPlainSection title="Workout Results" noShadow>
          <Tabs
            className={styles.tabs}
            variant={isWide ? 'standard' : 'fullWidth'}
            aria-label="Workout Results"
            value={tab}
            onChange={(_, next: EventWorkoutResultsTab) => open(next)}
          >
            {Object.entries(eventWorkoutResultsTabs).map(([value, label]) => (
              <Tab key={value} className={styles.tab} value={value} label={labelOf(value, label)} />
            ))}
          </Tabs>
        </HXPlainSection>
        {entries.length === 0 && (
          <div className={styles.empty}>
            <HXEmptyState message={emptyTexts[tab]} />
          </div>
        )}
      </div>
      {entries.length > 0 && (
        <div className={styles.table}>
          <EventWorkoutResultsTable
            key={tab}
            calendarId={calendarId}
            tab={tab}
            entries={entries}
            scroller={scroller}
          />
        </div>
      )}
    </section>
  )
}
