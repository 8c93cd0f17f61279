import type { ReactNode } from 'react'
import { AdaptivePageDialog } from '../../../design/dialogs/AdaptivePageDialog'
import { usePage, usePageTitle } from '../../../navigation'

/** A page of its own on phones, a dialog over the board where there is room. */
export function DialogPage({ title, children }: { title: string; children: ReactNode }) {
  usePageTitle(title)
  const { close } = usePage()
  return (
    <AdaptivePageDialog title={title} onClose={() => close()}>
      {children}
    </AdaptivePageDialog>
  )
}
