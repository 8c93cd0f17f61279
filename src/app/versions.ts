/*
 * Compares this build's version with the oldest one the platform still supports, and holds a flag
 * in the guest state that an update is required.
 */
import { createAction, createReducer } from '@reduxjs/toolkit'
import { isVersionBelow } from '../lib/versions'
import type { Platform } from '../platform'

declare module '../store/state' {
  interface GuestState {
    readonly needsUpdate: boolean
  }
}

/** The gateway no longer serves this build. */
export const RequireUpdate = createAction('RequireUpdate')

/**
 * The flag goes from false to true and no action handled here takes it back.
 */
export const needsUpdateReducer = createReducer(false, (builder) =>
  builder.addCase(RequireUpdate, () => true),
)

/**
 * A failed lookup rejects to the caller instead of counting as either answer.
 */
export async function needsUpdate({ getLastSupportedVersion }: Platform): Promise<boolean> {
  const lastSupported = await getLastSupportedVersion()
  return isVersionBelow(__APP_VERSION__, lastSupported)
}
