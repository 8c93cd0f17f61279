import Button from '@mui/material/Button'
import LinearProgress from '@mui/material/LinearProgress'
import { useEffect } from 'react'
import { useAppSelector, usePending } from '../../../store/hooks'
import { DownloadFile } from '../filesOperations'
import { selectFile } from '../filesSelectors'
import { cancelTransfer } from '../transfers'
import styles from './FileDownloadModal.module.css'

interface FileDownloadModalProps {
  url: string
  onClose: () => void
}

/** How much of a file has been fetched. Closes by itself once it is there. */
export function FileDownloadModal({ url, onClose }: FileDownloadModalProps) {
  const percent = useAppSelector((state) => Math.round(selectFile(state, url)?.progress ?? 0))
  const isRunning = usePending(DownloadFile.pendingId({ url }))
  // biome-ignore lint/correctness/useExhaustiveDependencies: closes once, when the download ends
  useEffect(() => {
    if (!isRunning) onClose()
  }, [isRunning])
  return (
    <div className={styles.box}>
      <p>{percent === 100 ? 'Preparing to export...' : `Downloading ${percent}%`}</p>
      <LinearProgress className={styles.bar} variant="determinate" value={percent} aria-label="Download" />
      <Button
        onClick={() => {
          cancelTransfer(url)
          onClose()
        }}
      >
        Cancel
      </Button>
    </div>
  )
}
