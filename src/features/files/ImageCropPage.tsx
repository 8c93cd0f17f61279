import Slider from '@mui/material/Slider'
import { useState } from 'react'
import Cropper from 'react-easy-crop'
import { IconButton } from '../../design/buttons/IconButton'
import { CheckIcon } from '../../design/icons'
import { HXAppBar } from '../../design/views/HXAppBar'
import { HXEmptyState } from '../../design/views/HXEmptyState'
import { HXLoadingIndicator } from '../../design/views/HXLoadingIndicator'
import { type ArgsOf, useNavigation, usePage, usePageTitle } from '../../navigation'
import { type Area, cropPicture } from './cropPicture'
import { ImageCropRoute } from './filesRoutes'
import styles from './ImageCropPage.module.css'
import { useObjectUrl } from './useObjectUrl'

/** Cuts out what a round picture shows: a person's, or a team's. */
export default function ImageCropPage({ file }: ArgsOf<typeof ImageCropRoute>) {
  usePageTitle('Confirm Image')
  const navigate = useNavigation()
  const { close } = usePage(ImageCropRoute)
  const address = useObjectUrl(file)
  const [crop, setCrop] = useState({ x: 0, y: 0 })
  const [zoom, setZoom] = useState(1)
  const [area, setArea] = useState<Area>()
  const [isUnreadable, setUnreadable] = useState(false)
  const [isCutting, setCutting] = useState(false)

  async function confirm() {
    if (!address || !area) return
    setCutting(true)
    try {
      close(await cropPicture(address, area))
    } catch {
      setUnreadable(true)
    }
    setCutting(false)
  }

  return (
    <main className={styles.page}>
      <HXAppBar
        title="Confirm Image"
        centered
        onBack={navigate.back}
        actions={
          <IconButton
            color="primary"
            aria-label="Done"
            disabled={!area || isUnreadable || isCutting}
            onClick={confirm}
          >
            {isCutting ? <HXLoadingIndicator size={24} /> : <CheckIcon />}
          </IconButton>
        }
      />
      <div className={styles.cropper}>
        {isUnreadable ? (
          <HXEmptyState message="This picture can’t be opened. Please choose another one." />
        ) : (
          address && (
            // As large as the circle, which every picture fills at first, however small or narrow it is.
            <div className={styles.frame}>
              <Cropper
                image={address}
                crop={crop}
                zoom={zoom}
                aspect={1}
                objectFit="cover"
                cropShape="round"
                showGrid={false}
                onCropChange={setCrop}
                onZoomChange={setZoom}
                onCropComplete={(_, pixels) => setArea(pixels)}
                classes={{ containerClassName: styles.reach }}
                style={{ containerStyle: { overflow: 'visible' }, mediaStyle: { background: '#fff' } }}
                cropperProps={{ role: 'application', 'aria-label': 'Move the picture with the arrow keys' }}
                mediaProps={{ onError: () => setUnreadable(true) }}
              />
            </div>
          )
        )}
      </div>
      {!isUnreadable && (
        <div className={styles.zoom}>
          <span aria-hidden="true">Zoom</span>
          <Slider
            aria-label="Zoom"
            min={1}
            max={3}
            step={0.01}
            value={zoom}
            onChange={(_, value) => setZoom(value)}
          />
        </div>
      )}
    </main>
  )
}
