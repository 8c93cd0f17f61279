import MenuItem from '@mui/material/MenuItem'
import MenuList from '@mui/material/MenuList'
import { type RefObject, useEffect, useEffectEvent } from 'react'
import { AnchoredLayer } from '../../../design/overlays/AnchoredLayer'
import type { Place } from '../../../design/overlays/placement'
import { type Presented, present } from '../../../design/present'
import type { CommunicationItemOption } from '../communicationOptions'
import styles from './CommunicationMenu.module.css'

interface Point {
  readonly x: number
  readonly y: number
}

interface CommunicationMenuProps extends Presented<CommunicationItemOption> {
  label: string
  options: readonly CommunicationItemOption[]
  position: Point
  anchor: RefObject<HTMLElement | null>
}

/** Beside the pointer, a little higher, and within the window. */
const at =
  ({ x, y }: Point): Place =>
  (_, size, room) => ({
    left: Math.max(0, Math.min(x, room.width - size.width)),
    top: Math.max(0, Math.min(y - 50, room.height - size.height)),
  })

function CommunicationMenu({ label, options, position, anchor, open, ...view }: CommunicationMenuProps) {
  const end = useEffectEvent(view.onGone)
  useEffect(() => {
    if (!open) end()
  }, [open])
  return (
    <AnchoredLayer
      open={open}
      onClose={() => view.onClose()}
      anchor={anchor}
      place={at(position)}
      label={label}
      className={styles.menu}
    >
      <MenuList autoFocusItem>
        {options.map((option) => (
          <MenuItem
            key={option.action}
            className={option.isDestructive ? styles.destructive : styles.option}
            onClick={() => view.onClose(option)}
          >
            <option.icon fontSize="small" />
            {option.title}
          </MenuItem>
        ))}
      </MenuList>
    </AnchoredLayer>
  )
}

/** Shows what can be done with something at the pointer. Returns the chosen one, or null. */
export const showCommunicationMenu = (
  menu: Omit<CommunicationMenuProps, keyof Presented<CommunicationItemOption>>,
): Promise<CommunicationItemOption | null> =>
  present<CommunicationItemOption>((view) => <CommunicationMenu {...menu} {...view} />)
