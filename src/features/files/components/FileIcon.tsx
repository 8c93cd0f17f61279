import {
  CodeFileIcon,
  FileIcon as OtherFileIcon,
  PdfFileIcon,
  SpreadsheetIcon,
  TextFileIcon,
} from '../../../design/icons'
import styles from './FileIcon.module.css'

const pdf = { Icon: PdfFileIcon, color: '#ff5252' }
const text = { Icon: TextFileIcon, color: '#40c4ff' }
const table = { Icon: SpreadsheetIcon, color: '#4caf50' }
const code = { Icon: CodeFileIcon, color: '#ff9800' }
const other = { Icon: OtherFileIcon, color: '#2196f3' }

const kinds = new Map([
  ['pdf', pdf],
  ['doc', text],
  ['txt', text],
  ['docx', text],
  ['xls', table],
  ['xlsx', table],
  ['csv', table],
  ['xml', code],
])

/** Says by its colour what kind of file somebody attached. `extension` comes without its point. */
export function FileIcon({ extension }: { extension: string }) {
  const { Icon, color } = kinds.get(extension) ?? other
  return (
    <span className={styles.box} style={{ background: color }}>
      <Icon />
    </span>
  )
}
