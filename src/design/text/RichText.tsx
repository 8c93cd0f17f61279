import { Fragment } from 'react'
import { splitLinks } from '../../lib/links'
import styles from './RichText.module.css'
import { TextLink } from './TextLink'

/** What somebody wrote, letter for letter and line by line; only its web and mail addresses turn into links. */
export function RichText({ text }: { text: string }) {
  return (
    <span className={styles.text}>
      {splitLinks(text).map(({ text, href }, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the parts of a text never change places
        <Fragment key={index}>{href ? <TextLink text={text} href={href} /> : text}</Fragment>
      ))}
    </span>
  )
}
