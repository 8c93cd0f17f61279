import { panel } from '../../design/views/panel'
import { route } from '../../navigation'
import type { OnResult } from '../auth/authRoutes'

/** Shows the opened invitation. With `onResult` it is the first page of a guest, who signs in here. */
export const GroupInviteRoute = route<Partial<OnResult>>('GroupInviteRoute')
/** The selected team's roster. */
export const GroupDetailsRoute = route('GroupDetailsRoute')
export const GroupSettingsRoute = route('GroupSettingsRoute', panel)
