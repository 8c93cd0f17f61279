import type { SvgIconComponent } from '@mui/icons-material'
import { useState } from 'react'
import { PlainButton } from '../../../design/buttons/PlainButton'
import { CameraIcon, FileIcon, GifIcon, PhotosIcon } from '../../../design/icons'
import { showHXBottomSheet } from '../../../design/sheets/HXBottomSheet'
import { HXLoadingIndicator } from '../../../design/views/HXLoadingIndicator'
import { canCapture, choose } from '../../files/choose'
import { pickFiles, pickImages } from '../../files/pickFiles'
import styles from './MediaPicker.module.css'

/** How many files one message can have. */
export const attachmentLimit = 10

interface PickedMedia {
  readonly files: readonly File[]
  readonly gifUrl?: string
}

interface Source {
  readonly label: string
  readonly Icon: SvgIconComponent
  readonly pick: () => Promise<PickedMedia>
}

interface PickMediaArgs {
  /** For so many more files. */
  readonly room: number
  /** Nothing where the app has no GIFs. */
  readonly pickGif: (() => Promise<string | undefined>) | undefined
}

const sourcesFor = ({ room, pickGif }: PickMediaArgs): readonly Source[] => [
  ...(canCapture()
    ? [
        {
          label: 'Take a Photo',
          Icon: CameraIcon,
          pick: async () => ({ files: await choose({ accept: 'image/*', capture: 'environment' }) }),
        },
      ]
    : []),
  { label: 'Upload from Library', Icon: PhotosIcon, pick: async () => ({ files: await pickImages(room) }) },
  { label: 'Upload File', Icon: FileIcon, pick: async () => ({ files: await pickFiles(room) }) },
  ...(pickGif
    ? [{ label: 'Add a GIF', Icon: GifIcon, pick: async () => ({ files: [], gifUrl: await pickGif() }) }]
    : []),
]

interface MediaPickerProps {
  sources: readonly Source[]
  onPicked: (media: PickedMedia) => void
}

function MediaPicker({ sources, onPicked }: MediaPickerProps) {
  const [isLoading, setLoading] = useState(false)
  if (isLoading) {
    return (
      <div className={styles.loading}>
        <HXLoadingIndicator />
      </div>
    )
  }
  return (
    <div className={styles.rows}>
      {sources.map(({ label, Icon, pick }) => (
        <PlainButton
          key={label}
          className={styles.row}
          onClick={async () => {
            setLoading(true)
            onPicked(await pick())
          }}
        >
          <Icon />
          {label}
        </PlainButton>
      ))}
    </div>
  )
}

/** Lets the user choose what to attach to a message; nothing when they don't. */
export const pickMedia = (args: PickMediaArgs): Promise<PickedMedia | null> =>
  showHXBottomSheet<PickedMedia>({ label: 'Add attachments' }, (close) => (
    <MediaPicker sources={sourcesFor(args)} onPicked={close} />
  ))
