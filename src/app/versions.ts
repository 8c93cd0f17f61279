import { createAction, createReducer } from '@reduxjs/toolkit'

/** This build; `npm version` writes it. */
export const currentVersion: string = __APP_VERSION__

export const SetLastSupportedVersion = createAction<string>('SetLastSupportedVersion')

/** The oldest version that the gateway still serves. Until it is known, every version is good enough. */
export const lastSupportedVersionReducer = createReducer('3.0.0', (builder) =>
  builder.addCase(SetLastSupportedVersion, (_, { payload }) => payload),
)
