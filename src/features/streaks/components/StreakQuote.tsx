import { useState } from 'react'
import { HXColors, HXPalette } from '../../../design/theme/tokens'
import { streakQuoteOptions } from '../quotes'
import styles from './StreakQuote.module.css'

const colors = [
  {
    borderColor: HXPalette.green.main,
    backgroundColor: HXColors.successLight,
    color: HXColors.successDark,
  },
  {
    borderColor: HXPalette.amber.main,
    backgroundColor: HXColors.warningLight,
    color: HXColors.warningDark,
  },
  { borderColor: HXColors.primary, backgroundColor: HXColors.infoLight, color: HXColors.info },
]

const oneOf = <Item,>(items: readonly Item[]) => items[Math.floor(Math.random() * items.length)]

/** A quote on the way to the next day. It stays as it was first picked. */
export function StreakQuote({ count }: { count: number }) {
  const [{ text, fact, look }] = useState(() => {
    const { texts, frameTexts } = streakQuoteOptions(count)
    return { text: oneOf(texts), fact: oneOf(frameTexts), look: oneOf(colors) }
  })
  return (
    <div className={styles.quote}>
      <p className={styles.text}>{text}</p>
      {fact && (
        <p className={styles.fact} style={look}>
          {fact}
        </p>
      )}
    </div>
  )
}
