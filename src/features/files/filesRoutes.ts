import { route } from '../../navigation'

/** Cuts a round picture out of a file, and closes with it. */
export const ImageCropRoute = route<{ readonly file: File }, File>('ImageCropRoute', {
  page: () => import('./ImageCropPage'),
})

export const filesRoutes = [ImageCropRoute]
