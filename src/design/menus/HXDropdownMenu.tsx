import type { SvgIconComponent } from '@mui/icons-material'
import MenuItem from '@mui/material/MenuItem'
import MenuList from '@mui/material/MenuList'
import { type KeyboardEvent, type ReactNode, useId, useRef, useState } from 'react'
import { FieldTitle } from '../fields/FieldTitle'
import { CollapseIcon, ExpandIcon } from '../icons'
import { AnchoredLayer } from '../overlays/AnchoredLayer'
import { below } from '../overlays/placement'
import styles from './HXDropdownMenu.module.css'

interface HXDropdownMenuEntry<T> {
  /** Tells it from the others, of which one may have the same label. */
  readonly value: T
  readonly label: string
  /** Shown in the menu in place of the label. */
  readonly labelView?: ReactNode
}

interface HXDropdownMenuProps<T> {
  entries: readonly HXDropdownMenuEntry<T>[]
  /** Of the selected entry. */
  value?: T | undefined
  onSelected: (value: T) => void
  enabled?: boolean
  title?: string
  /** Its name for screen readers, where no title stands above it. */
  label?: string
  /** Markdown of ours that a button beside the title explains the field with. */
  infoText?: string
  infoTitle?: string
  /** Shown while nothing is selected. */
  hint?: string
  /** In pixels, or "100%". Otherwise the field is as wide as its widest entry needs. */
  width?: number | '100%'
  leadingIcon?: SvgIconComponent
  trailingIcon?: SvgIconComponent
  selectedTrailingIcon?: SvgIconComponent
  /** Shows the selected entry's `labelView` in the field too. */
  showSelectedEntryView?: boolean
  menuHeader?: ReactNode
  /** Stands below the entries; gets what closes the menu. */
  menuFooter?: (close: () => void) => ReactNode
}

const place = below(8)

/** Picks one of a few values from a menu that opens under the field. */
export function HXDropdownMenu<T extends string | number | boolean | undefined>(
  props: HXDropdownMenuProps<T>,
) {
  const { entries, value, onSelected, enabled = true, title, infoTitle, infoText, hint = '', width } = props
  const { leadingIcon: LeadingIcon, trailingIcon = ExpandIcon, selectedTrailingIcon = CollapseIcon } = props
  const field = useRef<HTMLButtonElement>(null)
  const [open, setOpen] = useState(false)
  const id = useId()
  const selected = entries.find((entry) => entry.value === value)
  const name = title ? { 'aria-labelledby': `${id}title` } : { 'aria-label': props.label ?? hint }
  const Arrow = open ? selectedTrailingIcon : trailingIcon
  const close = () => setOpen(false)

  function openByArrow(event: KeyboardEvent) {
    if (event.key !== 'ArrowDown' && event.key !== 'ArrowUp') return
    event.preventDefault()
    setOpen(true)
  }

  return (
    <div className={styles.dropdown} style={{ width }}>
      {title && <FieldTitle title={title} infoTitle={infoTitle} infoText={infoText} id={`${id}title`} />}
      <button
        ref={field}
        type="button"
        role="combobox"
        className={styles.field}
        disabled={!enabled}
        aria-haspopup="dialog"
        aria-expanded={open}
        aria-controls={open ? `${id}menu` : undefined}
        {...name}
        onClick={() => setOpen(true)}
        onKeyDown={openByArrow}
      >
        {LeadingIcon && <LeadingIcon />}
        <span className={styles.value}>
          {selected ? (
            ((props.showSelectedEntryView && selected.labelView) ?? selected.label)
          ) : (
            <span className={styles.hint}>{hint}</span>
          )}
          {!width && (
            <span className={styles.widths} aria-hidden="true">
              {entries.map(({ value, label }) => (
                <span key={String(value)}>{label}</span>
              ))}
            </span>
          )}
        </span>
        <Arrow className={styles.arrow} />
      </button>
      <AnchoredLayer
        open={open}
        onClose={close}
        anchor={field}
        place={place}
        label={title ?? props.label ?? hint}
        className={styles.menu}
      >
        {props.menuHeader}
        <MenuList id={`${id}menu`} role="listbox" autoFocus={!selected} autoFocusItem={!!selected} {...name}>
          {entries.map((entry) => (
            <MenuItem
              key={String(entry.value)}
              role="option"
              className={styles.entry}
              selected={entry === selected}
              aria-selected={entry === selected}
              onClick={() => {
                close()
                onSelected(entry.value)
              }}
            >
              {entry.labelView ?? entry.label}
            </MenuItem>
          ))}
        </MenuList>
        {props.menuFooter?.(close)}
      </AnchoredLayer>
    </div>
  )
}
