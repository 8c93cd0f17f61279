import { useRef, useState } from 'react'
import { HXLoadingIndicator } from '../../../design/views/HXLoadingIndicator'
import styles from './DraggablePhotoView.module.css'
import { useZoom } from './useZoom'

interface DraggablePhotoViewProps {
  address: string
  alt: string
  /** Called when the picture was dragged away, up or down. */
  onClose: () => void
  onFailed?: () => void
}

/** A picture to be looked at closely: two fingers or a double tap enlarge it, dragging it far up or down closes it. */
export function DraggablePhotoView({ address, alt, onClose, onFailed }: DraggablePhotoViewProps) {
  const frame = useRef<HTMLDivElement>(null)
  const picture = useRef<HTMLImageElement>(null)
  const [state, setState] = useState<'loading' | 'shown' | 'failed'>('loading')
  const { isZoomed, style, handlers } = useZoom({
    frame,
    size() {
      const { naturalWidth: width = 0, naturalHeight: height = 0 } = picture.current ?? {}
      return width && height ? { width, height } : undefined
    },
    onDraggedAway: onClose,
  })

  return (
    <div ref={frame} className={`${styles.frame} ${isZoomed ? styles.zoomed : ''}`} {...handlers}>
      {state === 'loading' && <HXLoadingIndicator />}
      {state === 'failed' && <p className={styles.failed}>This picture can’t be shown</p>}
      <img
        ref={picture}
        className={styles.picture}
        src={address}
        alt={alt}
        draggable={false}
        hidden={state !== 'shown'}
        style={style}
        onLoad={({ currentTarget: { style, naturalWidth, naturalHeight } }) => {
          style.setProperty('--ratio', `${naturalWidth / naturalHeight}`)
          setState('shown')
        }}
        onError={() => {
          setState('failed')
          onFailed?.()
        }}
      />
    </div>
  )
}
