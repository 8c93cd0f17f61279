import { fade, route } from '../../navigation'

/** Cuts a round picture out of a file, and closes with it. */
export const ImageCropRoute = route<{ readonly file: File }, File>('ImageCropRoute')

/** Shows a picked picture, and closes with true when it is to be used. */
export const ImageConfirmationRoute = route<{ readonly file: File }, boolean>('ImageConfirmationRoute')

interface HeroPhotosViewArgs {
  /** Their addresses. */
  readonly pictures: readonly string[]
  /** Of the one to begin with. */
  readonly index?: number
}

export const HeroPhotosViewRoute = route<HeroPhotosViewArgs>('HeroPhotosViewRoute', {
  transition: fade(),
})

interface GalleryPickerArgs {
  /** As many as there is room for; 10 unless it says otherwise. */
  readonly maxImages?: number
  /** Picks or records one video instead. */
  readonly isVideo?: boolean
  /** Photos are of the user. */
  readonly openFrontFace?: boolean
}

/** Lets the user pick photos or a video, or take one, and closes with the files. */
export const GalleryPickerRoute = route<GalleryPickerArgs, readonly File[]>('GalleryPickerRoute', {
  transition: fade(),
})
