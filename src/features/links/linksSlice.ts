import { createReducer } from '@reduxjs/toolkit'
import type { MembershipRole } from '../memberships/membership'
import { CreateGroupInviteLink, CreatePostLink } from './linksOperations'
import { postKey } from './linksSelectors'

/** The links made so far, so that sharing again needs no other. */
export interface LinksState {
  /** By team and role. */
  readonly groupInviteLinks: Readonly<Record<number, Readonly<Partial<Record<MembershipRole, string>>>>>
  readonly postLinks: Readonly<Record<string, string>>
}

const empty: LinksState = { groupInviteLinks: {}, postLinks: {} }

export const linksReducer = createReducer(empty, (builder) =>
  builder
    .addCase(CreateGroupInviteLink.fulfilled, (state, { payload: { groupId, role, link } }) => {
      state.groupInviteLinks[groupId] = { ...state.groupInviteLinks[groupId], [role]: link }
    })
    .addCase(CreatePostLink.fulfilled, (state, { payload }) => {
      state.postLinks[postKey(payload)] = payload.link
    }),
)
