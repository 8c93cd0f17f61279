import { IconButton } from '../../design/buttons/IconButton'
import { CopyIcon, DeleteIcon, EditIcon, MoreIcon, ShareIcon } from '../../design/icons'
import { useElement } from '../../design/useElement'
import { HXAppBar } from '../../design/views/HXAppBar'
import { Page } from '../../design/views/Page'
import { useWindowSize } from '../../design/windowSize'
import { isGone } from '../../lib/failure'
import { type ArgsOf, useNavigation, usePageTitle } from '../../navigation'
import { useAppSelector } from '../../store/hooks'
import { useLoaded } from '../../store/useLoaded'
import type { CalendarEntry } from '../calendar/calendarEntry'
import { GetEvent } from '../calendar/calendarOperations'
import { isAuthorizedToEdit, selectCalendarEntry } from '../calendar/calendarSelectors'
import { selectRoleIn } from '../memberships/membershipsSelectors'
import styles from './CalendarEventPage.module.css'
import { AttendanceCard } from './components/AttendanceCard'
import { EventDetailsCard } from './components/EventDetailsCard'
import { MissingEvent } from './components/MissingEvent'
import { RSVPCard } from './components/RSVPCard'
import { WideHeader } from './components/WideHeader'
import { WorkoutDetailsCard } from './components/WorkoutDetailsCard'
import type { CalendarEventRoute } from './eventsRoutes'
import { useEventActions } from './useEventActions'
import { useParticipationLoaded } from './useParticipationLoaded'

/** An event: when, where and what, who comes, and the workout that is planned for it. */
export default function CalendarEventPage({ calendarId }: ArgsOf<typeof CalendarEventRoute>) {
  usePageTitle('Event Details')
  const actions = useEventActions()
  const stored = useAppSelector((state) => selectCalendarEntry(state, calendarId))
  const { failure, reload } = useLoaded(GetEvent, { calendarId })
  const entry = isGone(failure) ? undefined : (stored ?? actions.deleted)
  const canEdit = useAppSelector((state) => entry !== undefined && isAuthorizedToEdit(state, entry))
  const isWide = useWindowSize().isBiggerThanMedium
  const [scroller, ref] = useElement()

  const bar = { entry, canEdit, actions }
  return (
    <Page>
      {!isWide && <TopBar {...bar} />}
      <main ref={ref} className={styles.body}>
        {isWide && (
          <WideHeader title="Event Details">{entry && <Actions {...bar} entry={entry} />}</WideHeader>
        )}
        {entry ? (
          <Cards entry={entry} canEdit={canEdit} scroller={scroller} />
        ) : (
          <div className={styles.middle}>
            <MissingEvent calendarId={calendarId} onRetry={reload} />
          </div>
        )}
      </main>
    </Page>
  )
}

interface BarProps {
  entry: CalendarEntry | undefined
  canEdit: boolean
  actions: ReturnType<typeof useEventActions>
}

function TopBar({ entry, canEdit, actions }: BarProps) {
  const { back } = useNavigation()
  const action = entry && (
    <IconButton
      aria-label={canEdit ? 'More' : 'Share'}
      onClick={() => void (canEdit ? actions.showOptions(entry) : actions.share(entry))}
    >
      {canEdit ? <MoreIcon /> : <ShareIcon />}
    </IconButton>
  )
  return <HXAppBar title="Event Details" centered onBack={back} actions={action} />
}

function Actions({ entry, canEdit, actions }: BarProps & { entry: CalendarEntry }) {
  const action = (label: string, Icon: typeof ShareIcon, run: (entry: CalendarEntry) => Promise<unknown>) => (
    <IconButton aria-label={label} onClick={() => void run(entry)}>
      <Icon />
    </IconButton>
  )
  return (
    <>
      {action('Share', ShareIcon, actions.share)}
      {canEdit && action('Copy', CopyIcon, actions.copy)}
      {canEdit && action('Edit', EditIcon, actions.edit)}
      {canEdit && action('Delete', DeleteIcon, actions.remove)}
    </>
  )
}

interface CardsProps {
  entry: CalendarEntry
  canEdit: boolean
  /** The element that scrolls the page. */
  scroller: HTMLElement | null
}

function Cards(props: CardsProps) {
  const isSupporter = useAppSelector((state) => selectRoleIn(state, props.entry.groupId)) === 'supporter'
  return (
    <div className={styles.cards}>
      {isSupporter ? (
        <div className={styles.column}>
          <EventDetailsCard entry={props.entry} />
        </div>
      ) : (
        <TeamCards {...props} />
      )}
    </div>
  )
}

/** The cards that supporters don't see. */
function TeamCards({ entry, canEdit, scroller }: CardsProps) {
  const { id: calendarId } = entry
  useParticipationLoaded(entry)
  return (
    <>
      <div className={styles.column}>
        <EventDetailsCard entry={entry} />
        <WorkoutDetailsCard entry={entry} canEdit={canEdit} />
        <RSVPCard calendarId={calendarId} />
      </div>
      <div className={styles.column}>
        <AttendanceCard entry={entry} canEdit={canEdit} scroller={scroller} />
      </div>
    </>
  )
}
