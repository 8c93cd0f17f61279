/*
 * Renders the rows of a profile form whose values are picked from a menu rather than typed. A row
 * puts a title with an explanation above a menu, and hands that menu a function which draws the
 * chosen content. These functions are made once at module level and differ in nothing but their
 * hint. User and team are passed on to the menus, so no choice is kept here.
 */
import type { ReactNode } from 'react'
import { FieldTitle } from '../../../design/fields/FieldTitle'
import { ExpandIcon } from '../../../design/icons'
import { useAppServices } from '../../../store/hooks'
import { PositionsMenu } from '../../groups/components/PositionsMenu'
import { RoleMenu } from '../../groups/components/RoleMenu'
import { useTeam } from '../../groups/components/useTeam'
import { mayChangeRole } from '../../memberships/membershipsSelectors'
import { SquadMenu } from '../../squads/components/SquadMenu'
import { groupRole, type User } from '../../users/user'
import styles from './fields.module.css'

/** Draws what is chosen as a field of the form, with a hint while that is nothing. */
const pickerField = (hint?: string) => (chosen: ReactNode) => (
  <span className={styles.picker}>
    <span className={styles.chosen}>{chosen || hint}</span>
    <ExpandIcon className={styles.arrow} />
  </span>
)

/**
 * The lines start at the margin because a template literal keeps its indentation, which would end
 * up in the Markdown.
 */
const roleInfo = (helpPage: string) => `**Roles** set levels of edit and view access for team members.

Roles include:
1. **Athlete** - view and edit their own info and view teammate info that isn’t private
2. **Captain** - same as athlete plus ability to edit some content for teammates
3. **Coach** - full access to everything

[Learn more about Roles](${helpPage})`

/**
 * Made without a hint, so an empty choice leaves the field blank.
 */
const roleFace = pickerField()

export function PersonalInfoRoleField({ user }: { user: User }) {
  const team = useTeam()
  const { settings } = useAppServices()
  // Weighs the role from the team against that of the user shown, who counts as an athlete when
  // they have none in this group. The last argument tells whether somebody looks at their own
  // profile.
  const isEnabled = mayChangeRole(
    team.role,
    groupRole(user, team.groupId) ?? 'athlete',
    user.id === team.userId,
  )
  return (
    <div className={styles.field}>
      <FieldTitle title="Role" infoText={roleInfo(`${settings.website}/roles`)} />
      <RoleMenu user={user} team={team} enabled={isEnabled} field={roleFace} />
    </div>
  )
}

/**
 * The hint replaces anything falsy, such as null or an empty string. An empty array is truthy and
 * would hide it.
 */
const squadFace = pickerField('Select Squad')

export const PersonalInfoSquadsField = ({ user }: { user: User }) => (
  <div className={styles.field}>
    <FieldTitle
      title="Squad"
      infoText="**Squads** let you structure your **Team** into smaller groups. This is primarily used for off-season challenges."
    />
    <SquadMenu user={user} team={useTeam()} field={squadFace} />
  </div>
)

const positionsFace = pickerField('Select Position(s)')

export const PersonalInfoPositionsField = ({ user }: { user: User }) => (
  <div className={styles.field}>
    <FieldTitle title="Position(s)" infoText="The disciplines of the sport that an athlete specializes in" />
    <PositionsMenu user={user} team={useTeam()} field={positionsFace} />
  </div>
)
