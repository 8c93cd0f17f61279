import { format } from 'date-fns'
import { IconButton } from '../../../design/buttons/IconButton'
import { BackIcon, CheckIcon, ExpandIcon, ForwardIcon } from '../../../design/icons'
import { showHXBottomSheet } from '../../../design/sheets/HXBottomSheet'
import { ordinal } from '../../../lib/numbers'
import { useToday } from '../../../lib/useNow'
import { useAppSelector } from '../../../store/hooks'
import { selectCurrentUser } from '../../auth/authSelectors'
import type { Campaign } from '../../campaign/campaign'
import { selectActiveCampaign } from '../../campaign/campaignSelectors'
import type { TimeSeriesFilter, TimeSeriesRange } from '../timeSeries'
import { canStep, rangeText, subtitle, timeSeriesLabels } from '../timeSeriesFilters'
import type { ShownTime } from '../useTimeSeries'
import styles from './TimeSeriesSelector.module.css'

/** The period that a chart shows: its kind to the left, and its dates between two arrows. */
export function TimeSeriesSelector({ timeSeries, timeRange, stepsBack, onChosen }: ShownTime) {
  const today = useToday()
  const campaign = useAppSelector(selectActiveCampaign)
  const since = useAppSelector((state) => selectCurrentUser(state)?.createdAt)
  const names = namesOf(campaign)

  async function choose() {
    const filters = (Object.keys(timeSeriesLabels) as TimeSeriesFilter[]).filter(
      (filter) => filter !== 'campaign' || campaign,
    )
    const chosen = await showHXBottomSheet<TimeSeriesFilter>({ title: 'Selected Time' }, (close) => (
      <ul>
        {filters.map((filter) => (
          <li key={filter}>
            <button
              type="button"
              className={styles.option}
              aria-pressed={filter === timeSeries}
              onClick={() => close(filter)}
            >
              <span>
                <span className={styles.name}>{names[filter]}</span>
                <span className={styles.dates}>{datesOf(filter, since, campaign, today)}</span>
              </span>
              {filter === timeSeries && <CheckIcon />}
            </button>
          </li>
        ))}
      </ul>
    ))
    if (chosen) onChosen(chosen, 0)
  }

  return (
    <div className={styles.row}>
      <button type="button" className={styles.pill} aria-haspopup="dialog" onClick={() => void choose()}>
        {names[timeSeries]}
        <ExpandIcon fontSize="small" />
      </button>
      <div className={styles.range}>
        {canStep(timeSeries) && (
          <IconButton
            size="small"
            className={styles.arrow}
            aria-label="Previous period"
            onClick={() => onChosen(timeSeries, stepsBack + 1)}
          >
            <BackIcon />
          </IconButton>
        )}
        <span className={styles.text} aria-live="polite">
          {breakAfterDash(shownDates(timeSeries, timeRange, since, campaign, today))}
        </span>
        {stepsBack > 0 ? (
          <IconButton
            size="small"
            className={styles.arrow}
            aria-label="Next period"
            onClick={() => onChosen(timeSeries, stepsBack - 1)}
          >
            <ForwardIcon />
          </IconButton>
        ) : (
          <span className={styles.noArrow} />
        )}
      </div>
    </div>
  )
}

const namesOf = (campaign: Campaign | undefined) => ({
  ...timeSeriesLabels,
  ...(campaign && { campaign: campaign.name }),
})

const allTime = (today: number, since = today) =>
  `${format(since, 'MMM yyyy')} - ${format(today, 'MMM yyyy')}`

function datesOf(
  filter: TimeSeriesFilter,
  since: number | undefined,
  campaign: Campaign | undefined,
  today: number,
): string {
  if (filter === 'allTime') return allTime(today, since)
  if (filter !== 'campaign' || !campaign) return subtitle(filter, today)
  return `${format(campaign.start, 'MMM d')} - ${format(campaign.end, 'MMM d')}`
}

function shownDates(
  filter: TimeSeriesFilter,
  range: TimeSeriesRange,
  since: number | undefined,
  campaign: Campaign | undefined,
  today: number,
): string {
  if (filter === 'allTime') return allTime(today, since)
  if (filter !== 'campaign' || !campaign) return rangeText(filter, range, today)
  const [start, end] = [new Date(campaign.start), new Date(campaign.end)]
  const isOneMonth = start.getMonth() === end.getMonth()
  const dayText = (day: Date) =>
    isOneMonth ? `${format(day, 'MMM')} ${ordinal(day.getDate())}` : format(day, 'MMM yyyy')
  return `${dayText(start)} - ${dayText(end)}`
}

/** Where a text takes two lines, the second one begins behind its dash. */
const breakAfterDash = (text: string) => text.replaceAll(' ', '\u00a0').replace('-\u00a0', '- ')
