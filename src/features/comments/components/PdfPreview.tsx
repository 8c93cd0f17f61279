import { useEffect, useState } from 'react'
import { HXLoadingIndicator } from '../../../design/views/HXLoadingIndicator'
import { FileIcon } from '../../files/components/FileIcon'
import { attachmentName } from '../attachments'
import styles from './PdfPreview.module.css'

/** Pages that were drawn before, so that nothing is loaded twice. */
const drawn = new Map<string, Promise<string>>()

function firstPageOf(address: string): Promise<string> {
  const known = drawn.get(address)
  if (known) return known
  const page = import('../firstPage').then(({ drawFirstPage }) => drawFirstPage(address))
  drawn.set(address, page)
  page.catch(() => drawn.delete(address))
  return page
}

/** The first page of a document that is attached alone, over its name. */
export function PdfPreview({ address, onTap }: { address: string; onTap: () => void }) {
  const [page, setPage] = useState<string>()
  const [hasFailed, setFailed] = useState(false)
  useEffect(() => {
    let isWanted = true
    firstPageOf(address).then(
      (picture) => isWanted && setPage(picture),
      () => isWanted && setFailed(true),
    )
    return () => {
      isWanted = false
    }
  }, [address])
  const name = attachmentName(address)
  return (
    <button type="button" className={styles.preview} title={name} onClick={onTap}>
      {page ? <img src={page} alt="" /> : hasFailed ? <FileIcon extension="pdf" /> : <HXLoadingIndicator />}
      <span className={styles.name}>
        <FileIcon extension="pdf" />
        <span>{name}</span>
      </span>
    </button>
  )
}
