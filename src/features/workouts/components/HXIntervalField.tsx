/*
 * Edits a count of at most three digits as text. Its formatters limit what is typed, and the text
 * is reported as a number, or as undefined when it is empty.
 */
import type { InputFormatter } from '../../../design/fields/HXTextField'
import { HXTextFieldTitled, type HXTextFieldTitledProps } from '../../../design/fields/HXTextFieldTitled'
import { digitsOnly } from '../../../design/text/inputFormatters'

interface HXIntervalFieldProps extends Omit<HXTextFieldTitledProps, 'value' | 'onChanged'> {
  /**
   * Both 0 and undefined leave the field empty, so that its hint shows.
   */
  count: number | undefined
  /** Nothing when the field was emptied. */
  onChanged: (count: number | undefined) => void
}

/**
 * Cuts '1234' to '123', which keeps the count at 999 or less.
 */
const IntervalTextInputFormatter: InputFormatter = (text) => text.slice(0, 3)
const formatters = [digitsOnly, IntervalTextInputFormatter]

/** Takes how many intervals are trained. */
export const HXIntervalField = ({ count, onChanged, ...field }: HXIntervalFieldProps) => (
  <HXTextFieldTitled
    title="Intervals"
    hint="0"
    inputMode="numeric"
    autoComplete="off"
    {...field}
    value={count ? String(count) : ''}
    inputFormatters={formatters}
    onChanged={(text) => onChanged(text === '' ? undefined : Number(text))}
  />
)
