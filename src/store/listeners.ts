import { createListenerMiddleware, type TypedStartListening } from '@reduxjs/toolkit'
import type { GuestState } from './state'
import type { AppDispatch, Guest, Member, StoreExtra } from './types'

/** How a feature says what it does when something happens elsewhere. */
export type Listen<Who extends Guest = Member> = TypedStartListening<
  Who['state'],
  AppDispatch<Who>,
  StoreExtra<Who>
>

export type Listeners<Who extends Guest = Member> = (listen: Listen<Who>) => void

export function createListeners(extra: StoreExtra<Guest>, report: (error: unknown) => void) {
  const { middleware, startListening } = createListenerMiddleware<
    GuestState,
    AppDispatch<Guest>,
    StoreExtra<Guest>
  >({
    extra,
    onError: report,
  })
  return { middleware, add: (listeners: Listeners) => listeners(startListening as Listen) }
}
