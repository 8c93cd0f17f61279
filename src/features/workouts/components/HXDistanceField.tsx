/*
 * Shows a distance held in meters as text in a unit, and reports what is typed in meters again.
 * The typed text is remembered with its unit and stays on screen as long as it stands for the
 * meters passed in; otherwise the text is made anew from the meters. Formatters write the unit
 * behind the number, and the cursor is held in front of it.
 */
import { useLayoutEffect, useRef, useState } from 'react'
import type { InputFormatter } from '../../../design/fields/HXTextField'
import { HXTextFieldTitled, type HXTextFieldTitledProps } from '../../../design/fields/HXTextFieldTitled'
import { withoutNoise } from '../../../lib/numbers'
import {
  type DistanceUnit,
  distanceUnits,
  isLong,
  metersToUnitDisplayLabeled,
  unitToMeters,
} from '../../../lib/units'
import { distanceFormatters } from '../distanceFormatters'

interface HXDistanceFieldProps extends Omit<HXTextFieldTitledProps, 'value' | 'onChanged' | 'ref'> {
  /**
   * Nothing and 0 are both treated as 0, which shows an empty field unless a typed 0 is still
   * remembered.
   */
  meters: number | undefined
  /** Nothing when the field was emptied. */
  onChanged: (meters: number | undefined) => void
  unit: DistanceUnit
}

/** Writes the unit behind the number. */
const DistanceFieldInputFormatter =
  (unit: DistanceUnit): InputFormatter =>
  (text) => {
    // Drops the unit written earlier before it is added again. When no number is left the text
    // becomes empty, without a lone unit.
    const number = text.replace(/[^\d.,]/g, '')
    return number && `${number} ${distanceUnits[unit].label}`
  }

const formattersFor = (unit: DistanceUnit): readonly InputFormatter[] => [
  ...distanceFormatters(unit, distanceUnits[unit].label),
  DistanceFieldInputFormatter(unit),
]

/**
 * Commas group thousands here, so '2,000 m' is read as 2000. Empty text is kept apart from a typed
 * 0.
 */
const metersIn = (text: string, unit: DistanceUnit) =>
  text === '' ? undefined : withoutNoise(unitToMeters(Number(text.replace(/[^\d.]/g, '')), unit))

/**
 * Takes a distance in a unit. What it keeps are meters: with another unit it shows the same distance, not the same
 * number.
 */
export function HXDistanceField({ meters = 0, onChanged, unit, ...field }: HXDistanceFieldProps) {
  const { name, label } = distanceUnits[unit]
  const input = useRef<HTMLInputElement>(null)
  const [typed, setTyped] = useState({ text: '', unit })
  // Compares meters, not texts: a typed '2.50 km' isn't rewritten while the parent holds 2500.
  // Another unit, or another distance from outside, ends the match.
  const isAsTyped = typed.unit === unit && (metersIn(typed.text, unit) ?? 0) === meters
  const text = isAsTyped ? typed.text : meters > 0 ? metersToUnitDisplayLabeled(meters, unit) : ''

  /** The unit can't be edited, so the cursor stays in front of it. */
  function keepInNumber() {
    // The first space ends the number: 5 in '2,000 m', and 0 for an empty text.
    const end = Math.max(text.indexOf(' '), 0)
    const field = input.current
    // A selection that already ends within the number is left alone, which also stops the select
    // event caused by setSelectionRange from setting it again.
    if (!field || document.activeElement !== field || (field.selectionEnd ?? 0) <= end) return
    field.setSelectionRange(Math.min(field.selectionStart ?? end, end), end)
  }
  // Runs after every render and before painting, since a new text can leave the cursor behind the
  // unit.
  useLayoutEffect(keepInNumber)

  return (
    <HXTextFieldTitled
      title={`Distance (${name}s)`}
      hint={`0 ${label}`}
      inputMode={isLong(unit) ? 'decimal' : 'numeric'}
      autoComplete="off"
      {...field}
      ref={input}
      value={text}
      inputFormatters={formattersFor(unit)}
      onSelect={keepInNumber}
      onChanged={(next) => {
        // Remembered together with its unit, so that the meters reported next match this text when
        // the parent passes them back.
        setTyped({ text: next, unit })
        onChanged(metersIn(next, unit))
      }}
    />
  )
}
