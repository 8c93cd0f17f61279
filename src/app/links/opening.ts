import type { LinkData } from '../../features/links/link'
import type { Navigation } from '../../navigation'
import type { Platform } from '../../platform'
import type { AppStore, Guest } from '../../store/types'

/** What a link is opened with. */
export interface OpeningApp {
  readonly platform: Pick<Platform, 'links' | 'crashReports' | 'localStore'>
  readonly store: AppStore<Guest>
  readonly navigation: Navigation
}

export type LinkTo<Path extends LinkData['path']> = Extract<LinkData, { path: Path }>
