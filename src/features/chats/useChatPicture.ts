import { useNavigation } from '../../navigation'
import { GalleryPickerRoute, ImageConfirmationRoute } from '../files/filesRoutes'
import { type PictureUpload, useUpload } from '../files/useUpload'

/** For the picture of a chat. */
export function useChatPicture(): PictureUpload {
  const navigate = useNavigation()
  return useUpload('chat', async () => {
    const [file] = (await navigate.push(GalleryPickerRoute, { maxImages: 1 })) ?? []
    return file && (await navigate.push(ImageConfirmationRoute, { file })) ? file : undefined
  })
}
