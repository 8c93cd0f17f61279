import { createReducer, isAnyOf } from '@reduxjs/toolkit'
import type { IntegrationType } from '../workouts/integrationType'
import {
  ConnectIntegration,
  CreateIntegrationToken,
  CreateOAuth2IntegrationToken,
  DeleteIntegrationToken,
  ListUserActiveIntegrationTypes,
} from './integrationsOperations'

export interface IntegrationAuthInfo {
  /** The services that the user's workouts come from; nothing until they are loaded. */
  readonly activeIntegrations?: readonly IntegrationType[]
}

const empty: IntegrationAuthInfo = {}

export const integrationsReducer = createReducer(empty, (builder) =>
  builder
    .addCase(ListUserActiveIntegrationTypes.fulfilled, (state, { payload }) => {
      state.activeIntegrations = [...payload]
    })
    .addCase(DeleteIntegrationToken.fulfilled, (state, { meta }) => {
      state.activeIntegrations = state.activeIntegrations?.filter((type) => type !== meta.arg.type)
    })
    .addMatcher(
      isAnyOf(
        ConnectIntegration.fulfilled,
        CreateIntegrationToken.fulfilled,
        CreateOAuth2IntegrationToken.fulfilled,
      ),
      (state, { payload: connected }) => {
        if (connected && !state.activeIntegrations?.includes(connected))
          state.activeIntegrations?.push(connected)
      },
    ),
)
