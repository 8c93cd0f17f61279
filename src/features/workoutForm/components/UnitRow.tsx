import type { ReactNode } from 'react'
import { HXDropdownMenu } from '../../../design/menus/HXDropdownMenu'
import styles from './UnitRow.module.css'

interface UnitRowProps<Unit extends string> {
  /** The field that takes the number. */
  children: ReactNode
  units: readonly Unit[]
  labelOf: (unit: Unit) => string
  unit: Unit
  onChanged: (unit: Unit) => void
  /** The name of the menu, which has no title of its own. */
  label: string
}

/** A field for a number, with its unit beside it. */
export function UnitRow<Unit extends string>(props: UnitRowProps<Unit>) {
  const { children, units, labelOf, unit, onChanged, label } = props
  return (
    <div className={styles.row}>
      <div className={styles.field}>{children}</div>
      <div className={styles.unit}>
        <HXDropdownMenu
          entries={units.map((value) => ({ value, label: labelOf(value) }))}
          value={unit}
          onSelected={onChanged}
          enabled={units.length > 1}
          label={label}
          width="100%"
        />
      </div>
    </div>
  )
}
