import { pages } from '../../navigation'
import type { Feature } from '../../store/feature'
import type { Guest } from '../../store/types'
import { filesListeners } from './filesListeners'
import * as routes from './filesRoutes'
import { type FilesState, filesReducer } from './filesSlice'

declare module '../../store/state' {
  interface GuestState {
    readonly files: FilesState
  }
}

export const filesFeature: Feature<Guest> = {
  state: { files: filesReducer },
  listeners: filesListeners,
  pages: pages(routes, {
    ImageCropRoute: () => import('./ImageCropPage'),
    ImageConfirmationRoute: () => import('./ImageConfirmationPage'),
    HeroPhotosViewRoute: () => import('./HeroPhotosViewPage'),
    GalleryPickerRoute: () => import('./GalleryPickerPage'),
  }),
}
