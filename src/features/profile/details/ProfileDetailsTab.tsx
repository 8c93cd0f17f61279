import { type ReactNode, useEffect, useState } from 'react'
import { HXExpansionTile } from '../../../design/views/HXExpansionTile'
import { useWindowSize } from '../../../design/windowSize'
import { useAppDispatch, useAppSelector } from '../../../store/hooks'
import { SetProfileDetailsSection } from '../../auth/authOperations'
import { reaches } from '../../memberships/membership'
import { selectMember, selectRole } from '../../memberships/membershipsSelectors'
import { type ProfileDetailsSection, profileDetailsSections } from '../../users/profileDetails'
import type { User } from '../../users/user'
import { ProfileDetailsContactInformation } from './ProfileDetailsContactInformation'
import { ProfileDetailsEmergencyContact } from './ProfileDetailsEmergencyContact'
import { ProfileDetailsMeasurementsSizes } from './ProfileDetailsMeasurementsSizes'
import { ProfileDetailsPersonalInfoSection } from './ProfileDetailsPersonalInfoSection'
import styles from './ProfileDetailsTab.module.css'
import { ProfileDetailsTeamAccess } from './ProfileDetailsTeamAccess'
import { RestrictedOverview } from './RestrictedOverview'

/** Somebody's personal details: people edit their own, coaches everybody's, and others see a few of them. */
export function ProfileDetailsTab({ userId }: { userId: number }) {
  const user = useAppSelector((state) => selectMember(state, userId))
  const isCurrentUser = useAppSelector(({ auth }) => auth.user?.id === userId)
  const role = useAppSelector(selectRole)
  if (!user) return null
  if (!isCurrentUser && !reaches(role, 'coach')) return <RestrictedOverview user={user} />
  return <Sections key={userId} user={user} isSupporter={role === 'supporter'} />
}

const supporterSections: readonly ProfileDetailsSection[] = ['overview', 'contactInfo']
const allSections = Object.keys(profileDetailsSections) as readonly ProfileDetailsSection[]

function Sections({ user, isSupporter }: { user: User; isSupporter: boolean }) {
  const isWide = useWindowSize().isBiggerThanMedium
  const { section: requested, count } = useRequest()
  const bodies: Readonly<Record<ProfileDetailsSection, ReactNode>> = {
    overview: <ProfileDetailsPersonalInfoSection user={user} />,
    contactInfo: <ProfileDetailsContactInformation user={user} />,
    emergencyContact: <ProfileDetailsEmergencyContact user={user} />,
    measurementsAndSizes: (
      <ProfileDetailsMeasurementsSizes user={user} autofocus={requested === 'measurementsAndSizes'} />
    ),
    teamAccess: <ProfileDetailsTeamAccess user={user} />,
  }
  return (
    // A request arranges them anew.
    <div key={count} className={styles.sections}>
      {(isSupporter ? supporterSections : allSections).map((section) => (
        <HXExpansionTile
          key={section}
          title={profileDetailsSections[section]}
          initiallyExpanded={requested ? section === requested : isWide}
        >
          {bodies[section]}
        </HXExpansionTile>
      ))}
    </div>
  )
}

/** The section that another page has last asked to open, and how often one did. Each request counts once. */
function useRequest() {
  const dispatch = useAppDispatch()
  const section = useAppSelector(({ auth }) => auth.profileDetailsSection)
  const [request, setRequest] = useState({ section, latest: section, count: 0 })
  if (section !== request.latest)
    setRequest({
      section: section ?? request.section,
      latest: section,
      count: request.count + (section ? 1 : 0),
    })
  useEffect(() => {
    if (section) dispatch(SetProfileDetailsSection(undefined))
  }, [dispatch, section])
  return request
}
