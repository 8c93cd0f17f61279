import { HXButton } from '../buttons/HXButton'
import { Markdown } from '../text/Markdown'
import { showHXBottomSheet } from './HXBottomSheet'
import styles from './ToolTipBottomSheet.module.css'

/** Explains a feature; `text` is Markdown of ours. */
export const showToolTipBottomSheet = (title: string, text: string): Promise<unknown> =>
  showHXBottomSheet({ label: title, topRadius: 28 }, (close) => (
    <div className={styles.explanation}>
      <h2 className={styles.title}>{title}</h2>
      <Markdown text={text} />
      <div className={styles.button}>
        <HXButton type="secondary" label="Got it" height={48} onPressed={() => close()} />
      </div>
    </div>
  ))
