import Button from '@mui/material/Button'
import { useState } from 'react'
import { HXAppBar } from '../../design/views/HXAppBar'
import { Page } from '../../design/views/Page'
import { type ArgsOf, useNavigation, usePage, usePageTitle } from '../../navigation'
import { DraggablePhotoView } from './components/DraggablePhotoView'
import { ImageConfirmationRoute } from './filesRoutes'
import styles from './ImageCropPage.module.css'
import { useObjectUrl } from './useObjectUrl'

/** Shows a picked picture before it is used. */
export default function ImageConfirmationPage({ file }: ArgsOf<typeof ImageConfirmationRoute>) {
  usePageTitle('Confirm Image')
  const navigate = useNavigation()
  const { close } = usePage(ImageConfirmationRoute)
  const address = useObjectUrl(file)
  const [isUnreadable, setUnreadable] = useState(false)
  return (
    <Page>
      <HXAppBar
        title="Confirm Image"
        centered
        onBack={navigate.back}
        actions={
          <Button disabled={isUnreadable} onClick={() => close(true)}>
            Done
          </Button>
        }
      />
      <main className={styles.picture}>
        {address && (
          <DraggablePhotoView
            address={address}
            alt="The picked picture"
            onClose={close}
            onFailed={() => setUnreadable(true)}
          />
        )}
      </main>
    </Page>
  )
}
