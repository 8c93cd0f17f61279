import { useNavigation } from '../../navigation'
import type { MediaLocation } from './file'
import { ImageCropRoute } from './filesRoutes'
import { pickPicture } from './pickFiles'
import { type PictureUpload, useUpload } from './useUpload'

/** For the round picture of a person or a team, which is cut out of the one that was picked. */
export function usePictureUpload(location: MediaLocation, title: string): PictureUpload {
  const navigate = useNavigation()
  return useUpload(location, async () => {
    const file = await pickPicture(title)
    return file && navigate.push(ImageCropRoute, { file })
  })
}
