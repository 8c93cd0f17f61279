import { Markdown } from '../text/Markdown'
import styles from './HXExplanationOverlay.module.css'

/** The dark bubble under what it explains; `text` is Markdown of ours. */
export function HXExplanationOverlay({ text }: { text: string }) {
  return (
    // biome-ignore lint/a11y/noNoninteractiveTabindex: a long text scrolls, with the keyboard too
    <div tabIndex={0} className={styles.bubble}>
      <Markdown text={text} />
    </div>
  )
}
