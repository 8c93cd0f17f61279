import { HXButton } from '../../design/buttons/HXButton'
import { IconButton } from '../../design/buttons/IconButton'
import { AddPhotoIcon, CloseIcon, VideoIcon } from '../../design/icons'
import { type ArgsOf, usePage, usePageTitle } from '../../navigation'
import { canCapture, choose } from './choose'
import { GalleryPickerRoute } from './filesRoutes'
import styles from './GalleryPickerPage.module.css'
import { pickImages, pickVideo } from './pickFiles'

/** Where new photos, or a video, come from: the device's library or its camera. */
export default function GalleryPickerPage(props: ArgsOf<typeof GalleryPickerRoute>) {
  const { maxImages = 10, isVideo = false, openFrontFace = false } = props
  const { close } = usePage(GalleryPickerRoute)
  const kind = isVideo ? 'Video' : 'Photo'
  const kinds = maxImages > 1 ? `${kind}s` : kind
  usePageTitle(`Add ${kinds}`)
  const Icon = isVideo ? VideoIcon : AddPhotoIcon

  const finish = (files: readonly File[]) => {
    if (files.length > 0) close(files)
  }

  async function pick() {
    if (!isVideo) return finish(await pickImages(maxImages))
    const video = await pickVideo()
    if (video) finish([video])
  }

  const take = async () =>
    finish(
      await choose(
        isVideo
          ? { accept: 'video/*', capture: 'environment' }
          : { accept: 'image/*', capture: openFrontFace ? 'user' : 'environment' },
      ),
    )

  return (
    <div className={styles.page}>
      <IconButton className={styles.close} aria-label="Close" onClick={() => close()}>
        <CloseIcon className={styles.closeIcon} />
      </IconButton>
      <main className={styles.content}>
        <Icon className={styles.icon} />
        <h1 className={styles.title}>Add {kinds}</h1>
        {maxImages > 1 && (
          <p className={styles.limit}>
            {maxImages} Max. {kind}s
          </p>
        )}
        <div className={styles.buttons}>
          <HXButton type="tertiary" label="Upload from Library" onPressed={() => void pick()} />
          {canCapture() && (
            <HXButton type="tertiary" label={`Take a ${kind}`} onPressed={() => void take()} />
          )}
        </div>
      </main>
    </div>
  )
}
