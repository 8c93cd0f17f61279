import { safeAddress } from './links'
import styles from './TextLink.module.css'

/** An address in somebody's text. What is no web or mail address stays text. */
export function TextLink({ text, href }: { text: string; href: string }) {
  const address = safeAddress(href)
  if (!address) return text
  return (
    <a href={address} target="_blank" rel="noreferrer" className={styles.link}>
      {text}
    </a>
  )
}
