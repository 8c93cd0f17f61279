import Collapse from '@mui/material/Collapse'
import { type ReactNode, useState } from 'react'
import { HXButton } from '../../../design/buttons/HXButton'
import { AddIcon } from '../../../design/icons'
import { useAppSelector } from '../../../store/hooks'
import { selectGroupSport } from '../../groups/groupsSelectors'
import type { DropTarget } from '../dropTarget'
import { averageWeight, type Lineup, seatNumber } from '../lineup'
import { useBoard } from './board'
import styles from './LineupCard.module.css'
import { LineupHeader } from './LineupHeader'
import { LineupListItem } from './LineupListItem'

interface LineupCardProps {
  lineup: Lineup
  /** Where in it the athlete would land who is carried over it. */
  target?: DropTarget | undefined
  /** The handle that moves the whole line-up. */
  handle?: ReactNode
  /** Whether this is the copy under the finger that carries it. */
  isCopy?: boolean
}

/** The card of a line-up: its seats, and who has them. */
export function LineupCard({ lineup, target, handle, isCopy }: LineupCardProps) {
  const { addAthlete } = useBoard()
  const isRowing = useAppSelector(selectGroupSport) === 'rowing'
  const users = useAppSelector(({ users }) => users)
  const [isExpanded, setExpanded] = useState(true)
  const { id, uids, boatType } = lineup
  const isBoat = boatType !== undefined
  const athletes = uids.map((uid) => (uid === null ? undefined : users[uid]))
  const highlight = (index: number) =>
    target?.index === index ? (target.isSwapping ? 'seat' : 'gap') : undefined
  const isLast = highlight(uids.length) === 'gap'

  return (
    <section className={target ? styles.hovered : styles.card} aria-label={lineup.name}>
      <LineupHeader
        lineup={lineup}
        isExpanded={isExpanded}
        onExpansionChanged={setExpanded}
        handle={handle}
      />
      <Collapse in={isExpanded} timeout={200} unmountOnExit>
        {uids.length === 0 ? (
          <p className={styles.hint}>Drag and drop athletes here</p>
        ) : (
          <ol
            className={`${uids.length > 9 ? styles.manySeats : styles.seats} ${isLast ? styles.open : ''}`}
            data-seats
          >
            {athletes.map((user, index) => (
              <LineupListItem
                // biome-ignore lint/suspicious/noArrayIndexKey: a seat is its place, whoever has it
                key={index}
                lineupId={id}
                index={index}
                label={seatNumber(index, uids.length, isBoat && isRowing)}
                user={user}
                highlight={highlight(index)}
                isCopy={isCopy}
              />
            ))}
          </ol>
        )}
        {isBoat ? (
          <BoatWeight weights={athletes.map((user) => user?.weight)} />
        ) : (
          <div className={styles.add}>
            <HXButton
              type="tertiary"
              height={48}
              label="Add Athlete"
              leadingIcon={AddIcon}
              onPressed={() => addAthlete(id, uids.length)}
            />
          </div>
        )}
      </Collapse>
    </section>
  )
}

/** How heavy a boat's rowers are, while weights are shown. */
function BoatWeight({ weights }: { weights: readonly (number | undefined)[] }) {
  const isShown = useAppSelector((state) => selectGroupSport(state) === 'rowing' && state.lineups.showHeights)
  const pounds = isShown ? averageWeight(weights) : undefined
  if (!pounds) return null
  return (
    <p className={styles.footer}>
      Rower avg: {Math.round(pounds)}lbs ({(pounds * 0.45359237).toFixed(1)}kg)
    </p>
  )
}
