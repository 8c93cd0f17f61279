import type { SvgIconComponent } from '@mui/icons-material'
import { CheckIcon, CloseIcon, ForwardIcon, QuestionIcon } from '../../../design/icons'
import { HXPalette } from '../../../design/theme/tokens'
import { SportPositionTag } from '../../groups/components/SportPositionTag'
import { groupSports } from '../../groups/group'
import styles from './legends.module.css'
import { SportPositionIcon } from './SportPositionIcon'

interface Mark {
  readonly text: string
  readonly Icon: SvgIconComponent
  readonly color: string
}

const marks: readonly Mark[] = [
  { text: 'Going', Icon: CheckIcon, color: HXPalette.teal.main },
  { text: 'Not Going', Icon: CloseIcon, color: HXPalette.red.main },
  { text: 'Maybe', Icon: QuestionIcon, color: HXPalette.neutral.main },
]

/** The meaning of the marks at the athletes' pictures. */
export const AvailabilityLegend = () => (
  <ul className={styles.availability}>
    {marks.map(({ text, Icon, color }) => (
      <li key={text}>
        <span className={styles.mark} style={{ backgroundColor: color }}>
          <Icon />
        </span>
        {text}
      </li>
    ))}
  </ul>
)

/** The meaning of the letters below the athletes' names. */
export const PositionsLegend = () => (
  <ul className={styles.positions}>
    {groupSports.rowing.positions.map((position) => (
      <li key={position}>
        <SportPositionIcon position={position} />
        <ForwardIcon className={styles.arrow} />
        <SportPositionTag position={position} />
      </li>
    ))}
  </ul>
)
