import type { ListenerEffectAPI } from '@reduxjs/toolkit'
import type { Listen } from '../../store/listeners'
import type { AppState } from '../../store/state'
import type { AppDispatch, StoreExtra } from '../../store/types'
import { hasSignedIn } from '../auth/authSelectors'

type StoreAccess = Pick<
  ListenerEffectAPI<AppState, AppDispatch, StoreExtra>,
  'dispatch' | 'getState' | 'extra'
>

/**
 * Runs `load` whenever another team is selected, also the first one after a sign-in. Every feature loads its own
 * things here, so whoever switches teams has nothing to load.
 */
export const onTeamSelected = (listen: Listen, load: (groupId: number, store: StoreAccess) => void) =>
  listen({
    predicate: (action, now, before) =>
      now.groups.selectedGroup !== undefined &&
      (now.groups.selectedGroup !== before.groups.selectedGroup || hasSignedIn(action, now, before)),
    effect(_, store) {
      const { selectedGroup } = store.getState().groups
      if (selectedGroup !== undefined) load(selectedGroup, store)
    },
  })
