import ButtonBase from '@mui/material/ButtonBase'
import type { ReactNode } from 'react'
import { ProfilePicture } from '../../../design/avatars/ProfilePicture'
import { CollapseIcon, ExpandIcon } from '../../../design/icons'
import { HXColors } from '../../../design/theme/tokens'
import { useAppSelector } from '../../../store/hooks'
import { displayName, isCoach, type User } from '../../users/user'
import styles from './LeaderboardAthleteTile.module.css'
import { RankMedal } from './RankMedal'

interface LeaderboardAthleteTileProps {
  user: User
  rank: number
  /** Above 0 for whoever moved up, below for whoever moved down. */
  rankChange?: number | undefined
  squadName?: string | undefined
  /** What the board is ordered by. */
  value: ReactNode
  isHighlighted?: boolean
  onTap?: (user: User) => void
}

/** An athlete on a board. */
export function LeaderboardAthleteTile(props: LeaderboardAthleteTileProps) {
  const { user, rank, rankChange = 0, squadName, value, isHighlighted, onTap } = props
  const groupId = useAppSelector(({ groups }) => groups.selectedGroup)
  const name = displayName(user)
  const content = (
    <>
      <span className={styles.rank}>
        <RankMedal rank={rank} />
      </span>
      <span className={styles.change}>
        {rankChange > 0 && <CollapseIcon titleAccess="Moved up" style={{ color: HXColors.success }} />}
        {rankChange < 0 && <ExpandIcon titleAccess="Moved down" style={{ color: HXColors.error }} />}
      </span>
      <ProfilePicture name={name} imageUrl={user.image} showCoachBanner={isCoach(user, groupId)} />
      <span className={styles.person}>
        <span className={styles.name}>{name}</span>
        {squadName && <span className={styles.squad}>{squadName}</span>}
      </span>
      <span className={styles.value}>{value}</span>
    </>
  )
  const className = isHighlighted ? styles.highlighted : styles.tile
  return onTap ? (
    <ButtonBase className={className} onClick={() => onTap(user)}>
      {content}
    </ButtonBase>
  ) : (
    <div className={className}>{content}</div>
  )
}
