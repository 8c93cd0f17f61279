import { type ReactNode, Suspense, useRef, useState } from 'react'
import { late } from '../../lib/late'
import styles from './OverlayPillMenu.module.css'
import type { PillMenuProps } from './PillMenu'
import { type OverlayPillMenuEntry, toggled } from './pills'

interface OverlayPillMenuProps<T>
  extends Omit<PillMenuProps<T>, 'selected' | 'others' | 'onToggled' | 'onClose'> {
  /** What is chosen here, for screen readers: "Squad of Kim Jones". */
  label: string
  /** All values, in the order in which they are shown. */
  entries: readonly OverlayPillMenuEntry<T>[]
  selectedValues: readonly T[]
  onChanged: (values: readonly T[]) => void
  enabled?: boolean
  multiSelect?: boolean
  closeOnSelect?: boolean
  /** The menu is as wide as the field it opens over; otherwise it suits a table's cell. */
  isField?: boolean
  /** Draws the face from the selected entries. */
  builder: (selected: readonly OverlayPillMenuEntry<T>[]) => ReactNode
}

// A table has hundreds of these: what a press opens is loaded and built by the press.
const load = () => import('./PillMenuLayer')
const PillMenuLayer = late(load) as unknown as Awaited<ReturnType<typeof load>>['default']

/** Chooses one or several values, shown as pills: in a cell of a table or in a form. */
export function OverlayPillMenu<T>(props: OverlayPillMenuProps<T>) {
  const { label, entries, selectedValues, onChanged, enabled = true, multiSelect, closeOnSelect } = props
  const { isField, builder, ...menu } = props
  const face = useRef<HTMLButtonElement>(null)
  const [open, setOpen] = useState(false)
  const isCreating = useRef(false)
  const isSelected = ({ value }: OverlayPillMenuEntry<T>) => selectedValues.includes(value)
  const selected = entries.filter(isSelected)

  function toggle(value: T) {
    const isNew = !selectedValues.includes(value)
    onChanged(toggled(selectedValues, value, { multiSelect, allowDeselect: menu.allowDeselect }))
    if (isNew && closeOnSelect) setOpen(false)
  }

  /** Creates a value, which is then chosen. Until it is there, the menu stays with its text. */
  async function create(text: string) {
    isCreating.current = true
    try {
      await menu.onCreate?.(text)
      if (closeOnSelect) setOpen(false)
    } finally {
      isCreating.current = false
    }
  }

  if (!enabled) return builder(selected)
  return (
    <>
      <button
        ref={face}
        type="button"
        className={styles.face}
        aria-haspopup="dialog"
        aria-expanded={open}
        aria-label={`${label}: ${selected.map((entry) => entry.label).join(', ') || 'none'}`}
        onClick={() => void load().then(() => setOpen(true))}
      >
        {builder(selected)}
      </button>
      {open && (
        <Suspense>
          <PillMenuLayer
            {...menu}
            anchor={face}
            isField={isField}
            onClose={() => isCreating.current || setOpen(false)}
            onCreate={menu.onCreate && create}
            selected={selected}
            others={entries.filter((entry) => !isSelected(entry))}
            onToggled={toggle}
          />
        </Suspense>
      )}
    </>
  )
}
