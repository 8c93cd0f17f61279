import { HXButton } from '../../../design/buttons/HXButton'
import { InviteIcon } from '../../../design/icons'
import { InviteTeamMembersSheet } from '../InviteTeamMembersSheet'

interface InviteButtonProps {
  /** As wide as there is room, or only as wide as its label. */
  expand?: boolean
}

export const InviteButton = ({ expand = true }: InviteButtonProps) => (
  <HXButton
    type="tertiary"
    label="Invite Teammates"
    leadingIcon={InviteIcon}
    height={48}
    expand={expand}
    onPressed={() => void InviteTeamMembersSheet.show()}
  />
)
