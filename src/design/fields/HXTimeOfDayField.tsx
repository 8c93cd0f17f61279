import { timeText } from '../../lib/dateTexts'
import { HXFocusSheetField, type HXFocusSheetFieldProps } from './HXFocusSheetField'
import { showTimeDialog } from './TimeDialog'

interface HXTimeOfDayFieldProps extends Pick<HXFocusSheetFieldProps, 'enabled' | 'ref'> {
  title: string
  value: number
  /** Called when the dialog closes, with the same time when it was dismissed. */
  onChanged: (time: number) => void
}

/** Picks the time of day of a date-time. */
export const HXTimeOfDayField = ({ value, onChanged, ...field }: HXTimeOfDayFieldProps) => (
  <HXFocusSheetField
    {...field}
    label={timeText(value)}
    customAction={async () => onChanged((await showTimeDialog({ title: field.title, value })) ?? value)}
  />
)
