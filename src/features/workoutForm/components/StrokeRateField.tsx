/*
 * Takes a stroke rate as text and reports it as a number. The text is kept in local state, since a
 * half-typed "24." would lose its point if it were rebuilt from the number 24.
 */
import { useState } from 'react'
import { HXTextFieldTitled } from '../../../design/fields/HXTextFieldTitled'
import { DecimalTextInputFormatter, LimitRangeTextInputFormatter } from '../../../design/text/inputFormatters'

interface StrokeRateFieldProps {
  strokeRate: number | undefined
  onChanged: (strokeRate: number | undefined) => void
}

const formatters = [
  DecimalTextInputFormatter({ maxIntegerDigits: 4, maxDecimals: 1 }),
  LimitRangeTextInputFormatter({ max: 99 }),
]

/**
 * An empty text counts as 0 and gets no message; 3 gets one, 5 doesn't.
 */
const validate = (text: string) => {
  const rate = Number(text)
  return rate > 0 && rate < 5 ? 'Invalid Stroke Rate' : undefined
}

/** Strokes per minute, to a tenth. */
export function StrokeRateField({ strokeRate, onChanged }: StrokeRateFieldProps) {
  const [text, setText] = useState(strokeRate ? strokeRate.toFixed(1) : '')
  return (
    <HXTextFieldTitled
      title="Stroke Rate"
      hint="0 spm"
      inputMode="decimal"
      autoComplete="off"
      inputFormatters={formatters}
      validator={validate}
      value={text}
      onChanged={(typed) => {
        setText(typed)
        // Empty text and 0 both become undefined, which clears the rate.
        onChanged(Number(typed) || undefined)
      }}
    />
  )
}
