/*
 * Draws an invitation to bring teammates for a limited number of days after the membership's
 * start. The number of days comes from the remote values and the start from the store, and both
 * are compared with the current time. The head count is a component of its own, so the card and
 * its button don't wait for the members to load.
 */
import { PeopleIcon } from '../../design/icons'
import { day } from '../../lib/spans'
import { counted } from '../../lib/texts'
import { useNow } from '../../lib/useNow'
import { useAppSelector, useAppServices } from '../../store/hooks'
import { selectGroupMembership, selectMemberCounts } from '../memberships/membershipsSelectors'
import { useMembers } from '../users/useMembers'
import { InviteButton } from './components/InviteButton'
import styles from './InviteCard.module.css'

/** Asks somebody who has joined in the last days to bring the rest of the team; draws nothing later on. */
export function InviteCard() {
  const { remoteValues } = useAppServices()
  const membership = useAppSelector(selectGroupMembership)
  const days = remoteValues.getValue('inviteMembersWidget')
  // The end is exclusive: with 7 days the card is gone at exactly start plus 7 days. With 0 days
  // it doesn't show for a membership that has already started.
  const isNew = useNow((now) => membership !== undefined && now < membership.start + days * day)
  // The membership is tested again because TypeScript doesn't carry the check inside the callback
  // over to `membership.parentId` below.
  if (!membership || !isNew) return null
  return (
    <section className={styles.card}>
      <h2 className={styles.title}>Build your Team</h2>
      <p className={styles.text}>Invite your whole team to Halvex to track progress together!</p>
      <MemberCounts groupId={membership.parentId} />
      <InviteButton />
    </section>
  )
}

function MemberCounts({ groupId }: { groupId: number }) {
  const isKnown = useMembers(groupId)
  // Athletes and coaches are counted even at 0, while supporters are left out unless there is one.
  const { numAthletes, numCoaches, numSupporters } = useAppSelector(selectMemberCounts)
  if (!isKnown) return null
  return (
    <p className={styles.counts}>
      <PeopleIcon />
      <span>{counted(numAthletes, 'athlete', 'athletes')}</span>
      <span>{counted(numCoaches, 'coach', 'coaches')}</span>
      {numSupporters > 0 && <span>{counted(numSupporters, 'supporter', 'supporters')}</span>}
    </p>
  )
}
