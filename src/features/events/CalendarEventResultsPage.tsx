import IconButton from '@mui/material/IconButton'
import type { ReactNode } from 'react'
import { HXBackButton } from '../../design/buttons/HXBackButton'
import { showErrorDialog } from '../../design/dialogs/dialogs'
import { ShareIcon } from '../../design/icons'
import { useElement } from '../../design/useElement'
import { HXAppBar } from '../../design/views/HXAppBar'
import { HXFailedState } from '../../design/views/HXFailedState'
import { HXLoadingIndicator } from '../../design/views/HXLoadingIndicator'
import { Page } from '../../design/views/Page'
import { useWindowSize } from '../../design/windowSize'
import { type ArgsOf, useNavigation, useOnShow, usePage, usePageTitle } from '../../navigation'
import { useAppDispatch, useAppSelector, useAppServices, useAppStore, useFailure } from '../../store/hooks'
import { quietly } from '../../store/operation'
import { GetEvent } from '../calendar/calendarOperations'
import { selectCalendarEntry } from '../calendar/calendarSelectors'
import { CreatePostLink } from '../links/linksOperations'
import { shareLink } from '../links/shareLinks'
import { ListCalendarWorkoutResults } from '../workouts/workoutsOperations'
import styles from './CalendarEventResultsPage.module.css'
import { MissingEvent } from './components/MissingEvent'
import { isEventKnown } from './editEvent'
import type { CalendarEventResultsRoute } from './eventsRoutes'
import { EventResultsSummary } from './results/EventResultsSummary'
import { EventWorkoutResults } from './results/EventWorkoutResults'
import { useEventDetails } from './useEventDetails'

/** How the workout of an event went: the event, how hard it felt, and everybody's result. */
export default function CalendarEventResultsPage({ calendarId }: ArgsOf<typeof CalendarEventResultsRoute>) {
  usePageTitle('Event Results')
  const { back } = useNavigation()
  const entry = useAppSelector((state) => selectCalendarEntry(state, calendarId))
  const hasResults = useAppSelector(({ workouts }) => workouts.calendarResults[calendarId] !== undefined)
  const failure = useFailure(
    ListCalendarWorkoutResults.pendingId({ calendarId, groupId: entry?.groupId ?? 0 }),
  )
  const isWide = useWindowSize().isBiggerThanMedium
  const [scroller, ref] = useElement()
  const load = useLoad(calendarId)
  const loadDetails = useEventDetails(entry)
  const share = useShare(calendarId)

  const shareButton = (
    <IconButton aria-label="Share" disabled={!entry} onClick={() => void share()}>
      <ShareIcon />
    </IconButton>
  )
  return (
    <Page>
      {!isWide && <HXAppBar title="Event Results" centered onBack={back} actions={shareButton} />}
      <main ref={ref} className={styles.body}>
        {isWide && <WideHeader action={shareButton} />}
        {entry && hasResults ? (
          <div className={styles.content}>
            <div className={styles.summary}>
              <EventResultsSummary entry={entry} />
            </div>
            <div className={styles.results}>
              <EventWorkoutResults calendarId={calendarId} scroller={scroller} />
            </div>
          </div>
        ) : (
          <div className={styles.middle}>
            {!entry ? (
              <MissingEvent calendarId={calendarId} onRetry={load} />
            ) : failure ? (
              <HXFailedState message={failure.message} onRetry={loadDetails} />
            ) : (
              <HXLoadingIndicator />
            )}
          </div>
        )}
      </main>
    </Page>
  )
}

function WideHeader({ action }: { action: ReactNode }) {
  const { back } = useNavigation()
  const { canClose } = usePage()
  return (
    <header className={styles.header}>
      {canClose && <HXBackButton onPressed={back} />}
      <div className={styles.headerRow}>
        <h1 className={styles.title}>Event Results</h1>
        {action}
      </div>
    </header>
  )
}

/** Loads the event where it is missing. */
function useLoad(calendarId: number) {
  const dispatch = useAppDispatch()
  const { getState } = useAppStore()
  const load = () => {
    if (!isEventKnown(getState(), calendarId)) void dispatch(GetEvent({ calendarId }))
  }
  useOnShow(load, calendarId)
  return load
}

function useShare(postId: number) {
  const dispatch = useAppDispatch()
  const services = useAppServices()
  return async () => {
    const result = await dispatch(quietly(CreatePostLink({ postId, type: 'eventResults' })))
    if (CreatePostLink.fulfilled.match(result)) await shareLink(services, 'eventResults', result.payload.link)
    else await showErrorDialog('Error', 'Please try again later.')
  }
}
