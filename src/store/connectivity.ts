import { createAction, createReducer } from '@reduxjs/toolkit'

export const OnConnectivityEvent = createAction<boolean>('OnConnectivityEvent')

/** The network counts as there until the device says otherwise: a check that fails must not keep anybody out. */
export const isConnectedReducer = createReducer(true, (builder) =>
  builder.addCase(OnConnectivityEvent, (_, { payload }) => payload),
)
