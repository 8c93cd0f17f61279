import { useEffect, useState } from 'react'
import { usePage } from '../../navigation'

/**
 * For a page that is an `HXBottomSheet` over the one below, so that whatever it opens covers it and leads back to it:
 *
 *     const sheet = useSheetPage()
 *     return <HXBottomSheet {...sheet}>…</HXBottomSheet>
 */
export function useSheetPage() {
  const { close } = usePage()
  const [open, setOpen] = useState(false)
  // A moment later, because the sheet lies within the page, which has to be there first.
  useEffect(() => setOpen(true), [])
  return { open, onClose: () => setOpen(false), onGone: () => close() }
}
