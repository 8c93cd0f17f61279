/*
 * Decides how much of a user's details the viewer sees, and draws it. The user and the viewer's id
 * and role come from the store; from them follows nothing, the restricted card or a list of
 * expandable sections to edit. A section asked for by the caller passes through to the list, where
 * it decides which tile begins open and whether the height takes the focus.
 */
import type { ReactNode } from 'react'
import { HXExpansionTile } from '../../../design/views/HXExpansionTile'
import { useWindowSize } from '../../../design/windowSize'
import { useAppSelector } from '../../../store/hooks'
import { reaches } from '../../memberships/membership'
import { selectMember, selectRole } from '../../memberships/membershipsSelectors'
import { useFormTeam } from '../../outbox/useFormTeam'
import { type ProfileDetailsSection, profileDetailsSections } from '../../users/profileDetails'
import type { User } from '../../users/user'
import { ProfileDetailsContactInformation } from './ProfileDetailsContactInformation'
import { ProfileDetailsEmergencyContact } from './ProfileDetailsEmergencyContact'
import { ProfileDetailsMeasurementsSizes } from './ProfileDetailsMeasurementsSizes'
import { ProfileDetailsPersonalInfoSection } from './ProfileDetailsPersonalInfoSection'
import styles from './ProfileDetailsTab.module.css'
import { ProfileDetailsTeamAccess } from './ProfileDetailsTeamAccess'
import { RestrictedOverview } from './RestrictedOverview'

interface ProfileDetailsTabProps {
  userId: number
  /** The section to begin with; the others are closed then. */
  openSection?: ProfileDetailsSection
}

/** Somebody's personal details: people edit their own, coaches everybody's, and others see a few of them. */
export function ProfileDetailsTab({ userId, openSection }: ProfileDetailsTabProps) {
  const user = useAppSelector((state) => selectMember(state, userId))
  const isCurrentUser = useAppSelector(({ auth }) => auth.userId === userId)
  const role = useAppSelector(selectRole)
  // Somebody's role, squad and positions are those in one team.
  useFormTeam()
  // This return has to stay below the hooks, which React needs in the same order on each render.
  if (!user) return null
  // Whoever looks at their own details gets past this whatever their role; for somebody else's,
  // the role has to reach coach.
  if (!isCurrentUser && !reaches(role, 'coach')) return <RestrictedOverview user={user} />
  // The key makes new sections for another user, so tiles opened and texts begun for one person
  // aren't carried over to the next.
  return <Sections key={userId} user={user} isSupporter={role === 'supporter'} openSection={openSection} />
}

const supporterSections: readonly ProfileDetailsSection[] = ['overview', 'contactInfo']
/**
 * `Object.keys` gives plain strings, hence the cast. The order of the keys is the order of the
 * sections on the page.
 */
const allSections = Object.keys(profileDetailsSections) as readonly ProfileDetailsSection[]

interface SectionsProps {
  user: User
  isSupporter: boolean
  openSection: ProfileDetailsSection | undefined
}

function Sections({ user, isSupporter, openSection }: SectionsProps) {
  const isWide = useWindowSize().isBiggerThanMedium
  // The record type asks for a body for each section, so a new one can't be forgotten. These are
  // only elements: a body that isn't placed in a tile below is never rendered.
  const bodies: Readonly<Record<ProfileDetailsSection, ReactNode>> = {
    overview: <ProfileDetailsPersonalInfoSection user={user} />,
    contactInfo: <ProfileDetailsContactInformation user={user} />,
    emergencyContact: <ProfileDetailsEmergencyContact user={user} />,
    measurementsAndSizes: (
      <ProfileDetailsMeasurementsSizes user={user} autofocus={openSection === 'measurementsAndSizes'} />
    ),
    teamAccess: <ProfileDetailsTeamAccess user={user} />,
  }
  // A section that was asked for begins open and the others closed. Without one, wide windows
  // begin with all tiles open and narrow ones with all closed.
  return (
    <div className={styles.sections}>
      {(isSupporter ? supporterSections : allSections).map((section) => (
        <HXExpansionTile
          key={section}
          title={profileDetailsSections[section]}
          initiallyExpanded={openSection ? section === openSection : isWide}
        >
          {bodies[section]}
        </HXExpansionTile>
      ))}
    </div>
  )
}
