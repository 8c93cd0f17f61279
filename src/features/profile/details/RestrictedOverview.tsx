/*
 * Shows a few of a user's details on one card, as read-only fields, with the squads in front for
 * captains. Missing values need no care here: an undefined sex finds no label, and the read-only
 * field writes N/A for it.
 */
import { compactDate } from '../../../lib/dateTexts'
import { useAppSelector } from '../../../store/hooks'
import { selectRole } from '../../memberships/membershipsSelectors'
import type { User } from '../../users/user'
import { sexes } from './dropdowns'
import styles from './fields.module.css'
import { ProfileDetailsReadOnlyField } from './ProfileDetailsReadOnlyField'
import { PersonalInfoSquadsField } from './pickers'
import { profileFields } from './profileFields'
import card from './RestrictedOverview.module.css'

/** The part of somebody's details that teammates see. */
export function RestrictedOverview({ user }: { user: User }) {
  // Compared with this one role, as coaches looking at somebody else get the full sections and not
  // this card.
  const isCaptain = useAppSelector((state) => selectRole(state) === 'captain')
  // Spread into the fields below, these bring their titles along. `value` stands after the spread,
  // so it is the user's value that is shown whatever else the definitions hold.
  const { dateOfBirth, hometown, highSchoolGraduationYear } = profileFields
  return (
    <section className={card.card}>
      <h2 className={card.title}>Overview</h2>
      <div className={styles.fields}>
        {isCaptain && <PersonalInfoSquadsField user={user} />}
        <ProfileDetailsReadOnlyField {...dateOfBirth} value={compactDate(user.dateOfBirth)} />
        <ProfileDetailsReadOnlyField
          title="Gender"
          value={sexes.find(({ value }) => value === user.sex)?.label}
        />
        <ProfileDetailsReadOnlyField {...hometown} value={user.hometown} />
        <ProfileDetailsReadOnlyField {...highSchoolGraduationYear} value={user.highSchoolGraduationYear} />
      </div>
    </section>
  )
}
