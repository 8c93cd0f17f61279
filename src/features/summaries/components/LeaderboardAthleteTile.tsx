import Skeleton from '@mui/material/Skeleton'
import type { ReactNode } from 'react'
import { ProfilePicture } from '../../../design/avatars/ProfilePicture'
import { PlainButton } from '../../../design/buttons/PlainButton'
import { CollapseIcon, ExpandIcon } from '../../../design/icons'
import { HXColors } from '../../../design/theme/tokens'
import { useAppSelector } from '../../../store/hooks'
import { selectSquadName } from '../../campaign/campaignSelectors'
import { displayName, isCoach } from '../../users/user'
import { selectUser } from '../../users/usersSelectors'
import styles from './LeaderboardAthleteTile.module.css'
import { RankMedal } from './RankMedal'

interface LeaderboardAthleteTileProps {
  uid: number
  rank: number
  /** Above 0 for whoever moved up, below for whoever moved down. */
  rankChange?: number | undefined
  /** Names the squad for which they compete in it. */
  campaignId?: number | undefined
  /** The value by which the board is ordered. */
  value: ReactNode
  isHighlighted?: boolean
  onTap?: ((uid: number) => void) | undefined
}

/** An athlete on a board. */
export function LeaderboardAthleteTile(props: LeaderboardAthleteTileProps) {
  const { uid, rank, rankChange = 0, campaignId, value, isHighlighted, onTap } = props
  const groupId = useAppSelector(({ groups }) => groups.selectedGroup)
  const user = useAppSelector((state) => selectUser(state, uid))
  const squadName = useAppSelector((state) => selectSquadName(state, campaignId, uid))
  const name = user ? displayName(user) : ''
  const content = (
    <>
      <span className={styles.rank}>
        <RankMedal rank={rank} />
      </span>
      <span className={styles.change}>
        {rankChange > 0 && <CollapseIcon titleAccess="Moved up" style={{ color: HXColors.success }} />}
        {rankChange < 0 && <ExpandIcon titleAccess="Moved down" style={{ color: HXColors.error }} />}
      </span>
      <ProfilePicture name={name} imageUrl={user?.image} showCoachBanner={user && isCoach(user, groupId)} />
      <span className={styles.person}>
        <span className={styles.name}>{name || <Skeleton />}</span>
        {squadName && <span className={styles.squad}>{squadName}</span>}
      </span>
      <span className={styles.value}>{value}</span>
    </>
  )
  const className = isHighlighted ? styles.highlighted : styles.tile
  return onTap ? (
    <PlainButton className={className} onClick={() => onTap(uid)}>
      {content}
    </PlainButton>
  ) : (
    <div className={className}>{content}</div>
  )
}
