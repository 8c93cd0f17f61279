/*
 * Lays out an invitation to a team: who sends it, the role it gives, and a glimpse of the members.
 * The caller owns the loading and the choices, which arrive as children, so nothing here accepts
 * or declines. The bar with the close button is drawn in every state, so there is a way out during
 * loading as well. The parts below it draw from the same invite and keep no state.
 */
import type { ReactNode } from 'react'
import { ProfilePicture } from '../../../design/avatars/ProfilePicture'
import { IconButton } from '../../../design/buttons/IconButton'
import { CloseIcon } from '../../../design/icons'
import logo from '../../../design/pictures/logo.svg'
import { HXLoadingIndicator } from '../../../design/views/HXLoadingIndicator'
import { StepFrame } from '../../../design/views/StepFrame'
import { counted, withArticle } from '../../../lib/texts'
import type { GroupInvite } from '../../links/link'
import { membershipRoles } from '../../memberships/membership'
import styles from './InvitationView.module.css'

interface InvitationViewProps {
  /**
   * When this is undefined and nothing is loading, just the bar is drawn, and the children are
   * left out too.
   */
  invite: GroupInvite | undefined
  /** Whether the invited person has to sign in first. */
  isGuest?: boolean
  /**
   * Goes before the invite: while it is true, progress is shown even if an invite is already
   * there.
   */
  isLoading: boolean
  onClose: () => void
  /** The buttons, with a text above them. */
  children: ReactNode
}

/** Who invites to which team, and as what. */
export const InvitationView = ({ invite, isGuest, isLoading, onClose, children }: InvitationViewProps) => (
  <StepFrame>
    <header className={styles.bar}>
      <img src={logo} alt="Halvex" width={80} />
      <IconButton className={styles.close} size="small" onClick={onClose} aria-label="Close">
        <CloseIcon />
      </IconButton>
    </header>
    {isLoading ? (
      <div className={styles.loading}>
        <HXLoadingIndicator />
      </div>
    ) : (
      invite && (
        <div className={styles.invitation}>
          <InviterPicture invite={invite} />
          <InviteTexts invite={invite} isGuest={isGuest} />
          <GroupInviteMembers invite={invite} />
          <div className={styles.choices}>{children}</div>
        </div>
      )
    )}
  </StepFrame>
)

/**
 * The large picture is the inviter's, and the small one with it is the team's. Both get a name as
 * well, since either picture may be missing.
 */
const InviterPicture = ({ invite }: { readonly invite: GroupInvite }) => (
  <div className={styles.inviter}>
    <ProfilePicture name={invite.firsName} imageUrl={invite.inviterPicture} radius={72} />
    <span className={styles.team}>
      <ProfilePicture name={invite.groupName} imageUrl={invite.groupPicture} radius={20} />
    </span>
  </div>
)

function InviteTexts({ invite, isGuest }: Pick<InvitationViewProps, 'isGuest'> & { invite: GroupInvite }) {
  const { firsName, lastName, groupName } = invite
  // Destructuring a string takes its first whole character, also where that is a surrogate pair,
  // which `lastName[0]` would cut in half. An empty last name gives undefined, and the initial
  // with its dot is left out: "Kim" and "Lund" become "Kim L.", "Kim" alone stays "Kim".
  const [initial] = lastName
  // Lowercased because it stands in the middle of a sentence, where `withArticle` puts the article
  // before it.
  const role = membershipRoles[invite.role].label.toLowerCase()
  return (
    <div>
      <h1 className={styles.from}>
        Invite from {firsName} {initial && `${initial}.`}
      </h1>
      <p className={styles.to}>
        {isGuest ? 'Create an account to join' : `Join ${groupName}`} as {withArticle(role)}!
      </p>
    </div>
  )
}

function GroupInviteMembers({ invite }: { readonly invite: GroupInvite }) {
  const { membersPictures: pictures, totalMembers, groupName } = invite
  // The members not pictured: 12 members with 5 pictures give "+7". At 0 or below the bubble is
  // left out. The row is hidden from screen readers, which get the full number from the text under
  // it.
  const more = totalMembers - pictures.length
  return (
    <div>
      <div className={styles.members} aria-hidden="true">
        {pictures.map((picture) => (
          <span key={picture} className={styles.member}>
            <ProfilePicture name="" imageUrl={picture} />
          </span>
        ))}
        {more > 0 && <span className={styles.member}>+{more}</span>}
      </div>
      <p className={styles.groupName}>{groupName}</p>
      <p className={styles.count}>{counted(totalMembers, 'member', 'members')}</p>
    </div>
  )
}
