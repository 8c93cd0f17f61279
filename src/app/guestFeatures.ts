import { authFeature } from '../features/auth/authFeature'
import { filesFeature } from '../features/files/filesFeature'
import { groupsFeature } from '../features/groups/groupsFeature'
import { linksFeature } from '../features/links/linksFeature'
import { membershipsFeature } from '../features/memberships/membershipsFeature'
import { usersFeature } from '../features/users/usersFeature'
import type { Feature } from '../store/feature'
import type { Guest } from '../store/types'

/** The features that guests use, too. Their code comes with the first screen, so it stays small. */
export const guestFeatures: readonly Feature<Guest>[] = [
  authFeature,
  filesFeature,
  groupsFeature,
  linksFeature,
  membershipsFeature,
  usersFeature,
]
