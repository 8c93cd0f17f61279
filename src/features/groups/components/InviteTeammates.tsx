/*
 * Presents a sheet that invites people to the selected team by link, team code or QR code. The
 * chosen role decides which link is read from the store. A link is requested on opening if there
 * is none yet, and again whenever a role is picked. The buttons and the QR code never handle the
 * response themselves: the operation is dispatched, and the link, its progress and its failure
 * come back through the store.
 */
import { useEffect, useEffectEvent, useState } from 'react'
import { HXButton } from '../../../design/buttons/HXButton'
import { IconButton } from '../../../design/buttons/IconButton'
import { CloseIcon, CopyIcon, RefreshIcon, ShareIcon } from '../../../design/icons'
import { HXDropdownMenu } from '../../../design/menus/HXDropdownMenu'
import { present } from '../../../design/present'
import { HXBottomSheet } from '../../../design/sheets/HXBottomSheet'
import { HXEmptyState } from '../../../design/views/HXEmptyState'
import { withArticle } from '../../../lib/texts'
import { useAppDispatch, useAppSelector, useAppServices, useFailure, usePending } from '../../../store/hooks'
import { CreateGroupInviteLink } from '../../links/linksOperations'
import { selectInviteLink } from '../../links/linksSelectors'
import { copyText, shareInviteLink } from '../../links/shareLinks'
import { type MembershipRole, membershipRoles, roleSelection } from '../../memberships/membership'
import { selectRole } from '../../memberships/membershipsSelectors'
import type { Group } from '../group'
import { selectSelectedGroup } from '../groupsSelectors'
import { GroupProfilePicture } from './GroupProfilePicture'
import { InviteQrCode } from './InviteQrCode'
import styles from './InviteTeammates.module.css'

/**
 * The close button in the header and the sheet itself share one `onClose`, so both ways of leaving
 * take the same path.
 */
export const showInviteTeammates = (): Promise<unknown> =>
  present(({ open, onClose, onGone }) => (
    <HXBottomSheet
      open={open}
      onClose={onClose}
      onGone={onGone}
      label="Invite Teammates"
      dragHandle={false}
      header={<Header onClose={onClose} />}
    >
      <Content />
    </HXBottomSheet>
  ))

const Header = ({ onClose }: { readonly onClose: () => void }) => (
  <header className={styles.header}>
    <h2 className={styles.title}>Invite Teammates</h2>
    <IconButton onClick={onClose} aria-label="Close">
      <CloseIcon />
    </IconButton>
  </header>
)

/**
 * The team's id is the key of Invitation, so another team mounts it anew. Without that, the role
 * picked for the former team would stay, and the effect that asks for the first link wouldn't run
 * again.
 */
function Content() {
  const group = useAppSelector(selectSelectedGroup)
  return (
    <div className={styles.content}>
      {group ? (
        <Invitation key={group.id} group={group} />
      ) : (
        <HXEmptyState message="Unable to load team information" />
      )}
    </div>
  )
}

function Invitation({ group }: { readonly group: Group }) {
  const dispatch = useAppDispatch()
  const services = useAppServices()
  const ownRole = useAppSelector(selectRole)
  // Supporters start by inviting supporters, everybody else by inviting athletes. This is read on
  // mounting only, so a later change of the own role leaves the selection alone.
  const [role, setRole] = useState<MembershipRole>(ownRole === 'supporter' ? 'supporter' : 'athlete')
  // Undefined until there is a link for this very role. Copy and Share do nothing in that time.
  const link = useAppSelector((state) => selectInviteLink(state, role))
  const isPending = usePending(CreateGroupInviteLink)
  // Try Again needs both a failure and a missing link: if a renewed request fails while the store
  // still has a link for the role, its QR code is shown. Progress goes the other way and hides the
  // code even if a link is there.
  const failure = useFailure(CreateGroupInviteLink)
  const { title: roleName } = membershipRoles[role]
  // With a single role to offer there is nothing to choose, so plain text replaces the menu.
  const offered = roleSelection(ownRole)

  // Takes the role as an argument and doesn't read the state, because the menu calls it before the
  // new role has been rendered.
  const createLink = (wanted: MembershipRole) => void dispatch(CreateGroupInviteLink({ role: wanted }))
  // An effect event sees the current link and role without making them dependencies. As plain
  // dependencies they would run the effect again on each change of role, on top of the request
  // that the menu makes.
  const createFirstLink = useEffectEvent(() => {
    // A link that is already in the store is used as it is, so opening the sheet again needs no
    // request.
    if (!link) createLink(role)
  })
  useEffect(() => createFirstLink(), [])

  return (
    <>
      <GroupProfilePicture pictureUrl={group.picture} teamName={group.name} radius={44} isCircular />
      <p className={styles.name}>{group.name}</p>
      <p className={styles.code}>Team Code: {group.teamCode}</p>
      <div className={styles.role}>
        {offered.length > 1 ? (
          <HXDropdownMenu
            title="Invite as"
            width="100%"
            entries={offered.map((value) => ({ value, label: membershipRoles[value].title }))}
            value={role}
            onSelected={(wanted) => {
              setRole(wanted)
              // `role` still has its old value in this handler, as setRole takes effect with the
              // next render, so the wanted role is passed on directly.
              createLink(wanted)
            }}
          />
        ) : (
          <p className={styles.onlyRole}>Invite as {roleName}</p>
        )}
      </div>
      <div className={styles.buttons}>
        <HXButton
          type="tertiary"
          label="Copy Link"
          leadingIcon={CopyIcon}
          height={48}
          onPressed={() =>
            link && void copyText(services, link, `${roleName} invite link copied to clipboard`)
          }
        />
        <HXButton
          type="tertiary"
          label="Share"
          leadingIcon={ShareIcon}
          height={48}
          onPressed={() => link && void shareInviteLink(services, link)}
        />
      </div>
      <h3 className={styles.title}>With your team?</h3>
      <p className={styles.scan}>Have them scan this QR code to join as {withArticle(roleName)}.</p>
      <div className={styles.qrCode}>
        {failure && !link ? (
          <HXButton
            type="text"
            label="Try Again"
            leadingIcon={RefreshIcon}
            expand={false}
            onPressed={() => createLink(role)}
          />
        ) : (
          <InviteQrCode link={isPending ? undefined : link} />
        )}
      </div>
    </>
  )
}
