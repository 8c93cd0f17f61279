import { IconButton } from '../../design/buttons/IconButton'
import { ShareIcon } from '../../design/icons'
import { useElement } from '../../design/useElement'
import { HXAppBar } from '../../design/views/HXAppBar'
import { HXLoadingState } from '../../design/views/HXLoadingState'
import { Page } from '../../design/views/Page'
import { useWindowSize } from '../../design/windowSize'
import { type ArgsOf, useNavigation, usePageTitle } from '../../navigation'
import { useAppDispatch, useAppSelector } from '../../store/hooks'
import { useLoaded } from '../../store/useLoaded'
import { GetEvent } from '../calendar/calendarOperations'
import { selectCalendarEntry } from '../calendar/calendarSelectors'
import { noTeam } from '../groups/group'
import { ListJournalResponses } from '../journal/journalsOperations'
import { usePeriodShown } from '../journal/useCheckIns'
import { sharePost } from '../links/sharePost'
import { LoadingMembers } from '../users/components/LoadingMembers'
import { useMembers } from '../users/useMembers'
import { ListCalendarComparisons } from '../workouts/workoutsOperations'
import styles from './CalendarEventResultsPage.module.css'
import { MissingEvent } from './components/MissingEvent'
import { WideHeader } from './components/WideHeader'
import type { CalendarEventResultsRoute } from './eventsRoutes'
import { EventResultsSummary } from './results/EventResultsSummary'
import { EventWorkoutResults } from './results/EventWorkoutResults'
import { selectShownDays } from './results/eventResultsSelectors'
import { useParticipationLoaded } from './useParticipationLoaded'

/** How the workout of an event went: the event, how hard it felt, and everybody's result. */
export default function CalendarEventResultsPage({ calendarId }: ArgsOf<typeof CalendarEventResultsRoute>) {
  usePageTitle('Event Results')
  const dispatch = useAppDispatch()
  const { back } = useNavigation()
  const entry = useAppSelector((state) => selectCalendarEntry(state, calendarId))
  const hasResults = useAppSelector(({ workouts }) => workouts.calendarResults[calendarId] !== undefined)
  const groupId = entry?.groupId ?? noTeam
  const areMembersKnown = useMembers(groupId, entry !== undefined)
  const isWide = useWindowSize().isBiggerThanMedium
  const [scroller, ref] = useElement()
  const { reload } = useLoaded(GetEvent, { calendarId })
  const details = useParticipationLoaded(entry)
  const areShown = entry !== undefined && hasResults && areMembersKnown
  useComparisonsLoaded(calendarId, groupId, areShown)

  const shareButton = (
    <IconButton
      aria-label="Share"
      disabled={!entry}
      onClick={() => void dispatch(sharePost(calendarId, 'eventResults'))}
    >
      <ShareIcon />
    </IconButton>
  )
  return (
    <Page>
      {!isWide && <HXAppBar title="Event Results" centered onBack={back} actions={shareButton} />}
      <main ref={ref} className={styles.body}>
        {isWide && (
          <WideHeader title="Event Results" className={styles.header}>
            {shareButton}
          </WideHeader>
        )}
        {areShown ? (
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
              <MissingEvent calendarId={calendarId} onRetry={reload} />
            ) : hasResults ? (
              <LoadingMembers groupId={groupId} />
            ) : (
              <HXLoadingState failure={details.failure} onRetry={details.reload} />
            )}
          </div>
        )}
      </main>
    </Page>
  )
}

/** What each row is compared with, and for coaches how everybody felt: that may come after the results. */
function useComparisonsLoaded(calendarId: number, groupId: number, areShown: boolean) {
  const days = useAppSelector((state) => selectShownDays(state, calendarId))
  useLoaded(ListCalendarComparisons, areShown && { calendarId, groupId })
  usePeriodShown(days)
  useLoaded(ListJournalResponses, areShown && days !== undefined && { range: days })
}
