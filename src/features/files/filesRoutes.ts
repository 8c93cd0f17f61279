import { fade, route } from '../../navigation'

/** Cuts a round picture out of a file, and closes with it. */
export const ImageCropRoute = route<{ readonly file: File }, File>('ImageCropRoute', {
  page: () => import('./ImageCropPage'),
})

/** Shows a picked picture, and closes with true when it is to be used. */
export const ImageConfirmationRoute = route<{ readonly file: File }, boolean>('ImageConfirmationRoute', {
  page: () => import('./ImageConfirmationPage'),
})

interface HeroPhotosViewArgs {
  /** Their addresses. */
  readonly pictures: readonly string[]
  /** Of the one to begin with. */
  readonly index?: number
}

export const HeroPhotosViewRoute = route<HeroPhotosViewArgs>('HeroPhotosViewRoute', {
  page: () => import('./HeroPhotosViewPage'),
  transition: fade(),
})

export const filesRoutes = [ImageCropRoute, ImageConfirmationRoute, HeroPhotosViewRoute]
