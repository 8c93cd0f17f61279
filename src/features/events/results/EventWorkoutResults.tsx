import { useState } from 'react'
import { HxComponentNoOverlay } from '../../../design/overlays/HxComponentNoOverlay'
import { HXEmptyState } from '../../../design/views/HXEmptyState'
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
  return (
    <section className={styles.results} aria-label="Workout Results">
      <div className={styles.head}>
        <HxComponentNoOverlay title="Workout Results" noShadow>
          <nav className={styles.tabs} aria-label="Workout Results">
            {Object.entries(eventWorkoutResultsTabs).map(([each, label]) => (
              <button
                key={each}
                type="button"
                className={styles.tab}
                aria-current={each === tab}
                onClick={() => setTab(each as EventWorkoutResultsTab)}
              >
                {label}
                {isWide && (
                  <span className={styles.count}>{results[each as EventWorkoutResultsTab].length}</span>
                )}
              </button>
            ))}
          </nav>
        </HxComponentNoOverlay>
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
