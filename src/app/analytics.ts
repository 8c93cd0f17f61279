import { addListener, createSelector, type PayloadAction } from '@reduxjs/toolkit'
import { selectCurrentUser } from '../features/auth/authSelectors'
import { selectSelectedGroup } from '../features/groups/groupsSelectors'
import { SetHomeDrawer, SetTab } from '../features/home/home'
import { selectGroupMembership } from '../features/memberships/membershipsSelectors'
import { isPartial } from '../features/users/user'
import type { Analytics } from '../platform/analytics'
import type { AppStore } from './store'

/** The name of an action's event, if it has one. */
type NameEvent = (action: unknown) => string | undefined

const on =
  <Payload>(
    { match }: { readonly match: (action: unknown) => action is PayloadAction<Payload> },
    name: (payload: Payload) => string | undefined,
  ): NameEvent =>
  (action) =>
    match(action) ? name(action.payload) : undefined

/** What is counted wherever it happens. What only one page knows of, it counts itself. */
const events: readonly NameEvent[] = [
  on(SetTab, (tab) => `nav_to_${tab}`),
  on(SetHomeDrawer, (isOpen) => (isOpen ? 'view_team_menu' : undefined)),
]

/** Whose events they are: nobody's without an account. */
const selectCountedUser = createSelector(
  selectCurrentUser,
  selectSelectedGroup,
  selectGroupMembership,
  (user, group, membership) =>
    user && !isPartial(user)
      ? {
          id: String(user.id),
          properties: {
            ...(group && { groupId: String(group.id), groupName: group.name }),
            ...(membership && { role: membership.role }),
          },
        }
      : undefined,
)

/** Counts what people do from now on, and says who they are for as long as they are signed in. */
export function countEvents(store: AppStore, analytics: Analytics): void {
  store.dispatch(
    addListener({
      predicate: () => true,
      effect(action) {
        for (const nameEvent of events) {
          const name = nameEvent(action)
          if (name) analytics.log(name)
        }
      },
    }),
  )
  let counted: ReturnType<typeof selectCountedUser>
  const follow = () => {
    const user = selectCountedUser(store.getState())
    if (user === counted) return
    counted = user
    analytics.setUser(user)
  }
  store.subscribe(follow)
  follow()
}
