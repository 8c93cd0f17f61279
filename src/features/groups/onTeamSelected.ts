import type { ListenerEffectAPI } from '@reduxjs/toolkit'
import type { Listen } from '../../store/listeners'
import type { AppDispatch, Guest, StoreExtra } from '../../store/types'
import { hasSignedIn } from '../auth/authSelectors'

type StoreAccess<Who extends Guest> = Pick<
  ListenerEffectAPI<Who['state'], AppDispatch<Who>, StoreExtra<Who>>,
  'dispatch' | 'getState' | 'extra'
>

/**
 * Runs `load` whenever another team is selected, also the first one after a sign-in. Every feature loads its own
 * things here, so whoever switches teams has nothing to load.
 */
export const onTeamSelected = <Who extends Guest>(
  listen: Listen<Who>,
  load: (groupId: number, store: StoreAccess<Who>) => void,
) =>
  listen({
    predicate: (action, now, before) =>
      now.groups.selectedGroup !== undefined &&
      (now.groups.selectedGroup !== before.groups.selectedGroup || hasSignedIn(action, now, before)),
    effect(_, store) {
      const { selectedGroup } = store.getState().groups
      if (selectedGroup !== undefined) load(selectedGroup, store)
    },
  })
