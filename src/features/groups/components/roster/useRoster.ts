import { useEffect, useMemo, useState } from 'react'
import { reaches } from '../../../memberships/membership'
import type { User } from '../../../users/user'
import { type Team, useTeam } from '../useTeam'

/** The context of the roster's cells, beside their member. */
export interface RosterInfo extends Team {
  readonly phoneText: (phone: string) => string
  /** Opens somebody's profile; without it, names open nothing. */
  readonly onUserTap?: ((user: User) => void) | undefined
}

const asStored = (phone: string) => phone

/** The context of the roster. It stays the same while only members change, so that only their rows are drawn again. */
export function useRoster(onUserTap?: (user: User) => void): RosterInfo {
  const team = useTeam()
  const phoneText = usePhoneText(reaches(team.role, 'coach'))
  return useMemo(() => ({ ...team, phoneText, onUserTap }), [team, phoneText, onUserTap])
}

/** Numbers stand as they are stored until what formats them is loaded. */
function usePhoneText(isNeeded: boolean) {
  const [phoneText, setPhoneText] = useState(() => asStored)
  useEffect(() => {
    if (!isNeeded) return
    // Without it they can still be read and called.
    void import('../../../../lib/phoneNumbers').then(
      ({ formatPhoneNumber }) => setPhoneText(() => formatPhoneNumber),
      () => undefined,
    )
  }, [isNeeded])
  return phoneText
}
