import { LongText } from '../../../design/effects/LongText'
import { WrittenText } from '../../comments/components/WrittenText'
import styles from './PostTexts.module.css'

interface PostTextsProps {
  title: string | undefined
  details: string | undefined
  /** Of both texts. */
  mentions: readonly number[]
  /** Beside photos the details take less room. */
  hasPhotos?: boolean
  /** Presses on the details are for what they stand in; otherwise they open and close. */
  isStatic?: boolean
}

const ignore = () => {}

/** What somebody wrote in a post or to a workout. */
export const PostTexts = ({
  title,
  details,
  mentions,
  hasPhotos = false,
  isStatic = false,
}: PostTextsProps) => (
  <>
    {title?.trim() && (
      <h2 className={styles.title}>
        <WrittenText text={title} mentions={mentions} />
      </h2>
    )}
    {details?.trim() && (
      <div className={styles.details}>
        <LongText compact={hasPhotos} onTap={isStatic ? ignore : undefined}>
          <WrittenText text={details} mentions={mentions} />
        </LongText>
      </div>
    )}
  </>
)
