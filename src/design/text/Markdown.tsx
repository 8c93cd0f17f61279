import { Fragment, type ReactNode } from 'react'
import { safeAddress } from './links'
import styles from './Markdown.module.css'

// **bold**, *slanted* and [a link](https://…)
const marks = /\*\*(.+?)\*\*|\*(.+?)\*|\[([^\]]+)\]\(([^)\s]*)\)/g

const link = (label: string, href: string) => (
  <a href={href} target="_blank" rel="noreferrer">
    {label}
  </a>
)

function inline(text: string): ReactNode {
  const parts: ReactNode[] = []
  let done = 0
  for (const match of text.matchAll(marks)) {
    const [all, bold, slanted, label = '', address = ''] = match
    const href = safeAddress(address)
    parts.push(text.slice(done, match.index))
    if (bold) parts.push(<strong>{inline(bold)}</strong>)
    else if (slanted) parts.push(<em>{inline(slanted)}</em>)
    else if (href) parts.push(link(label, href))
    else parts.push(label)
    done = match.index + all.length
  }
  parts.push(text.slice(done))
  // biome-ignore lint/suspicious/noArrayIndexKey: the parts of a text never change places
  return parts.map((part, index) => <Fragment key={index}>{part}</Fragment>)
}

const listMark = /^(?:[-*]|(\d+)\.)\s+/

/** Lines that belong together: a list, or a paragraph that keeps its line breaks. */
function blocksOf(text: string): string[][] {
  const blocks: string[][] = []
  let inList: boolean | undefined
  for (const line of text.split('\n').map((raw) => raw.trim())) {
    const isItem = listMark.test(line)
    if (line && isItem === inList) blocks.at(-1)?.push(line)
    else if (line) blocks.push([line])
    inList = line ? isItem : undefined
  }
  return blocks
}

function block(lines: string[]): ReactNode {
  const first = listMark.exec(lines[0] ?? '')
  if (!first) return <p>{inline(lines.join('\n'))}</p>
  const List = first[1] ? 'ol' : 'ul'
  const items = lines.map((line) => line.replace(listMark, ''))
  return (
    <List>
      {items.map((item) => (
        <li key={item}>{inline(item)}</li>
      ))}
    </List>
  )
}

/**
 * The app's own explanations: paragraphs, lists, bold, slanted and links. Texts that people write don't belong in
 * here: their stars and brackets are theirs.
 */
export function Markdown({ text }: { text: string }) {
  return (
    <div className={styles.text}>
      {blocksOf(text).map((lines) => (
        <Fragment key={lines.join()}>{block(lines)}</Fragment>
      ))}
    </div>
  )
}
