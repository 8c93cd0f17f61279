import { pages } from '../../navigation'
import type { Feature } from '../../store/feature'
import { filesListeners } from './filesListeners'
import * as routes from './filesRoutes'
import { type FilesState, filesReducer } from './filesSlice'

declare module '../../store/state' {
  interface AppState {
    readonly files: FilesState
  }
}

export const filesFeature: Feature = {
  state: { files: filesReducer },
  listeners: filesListeners,
  pages: pages(routes, {
    ImageCropRoute: () => import('./ImageCropPage'),
    ImageConfirmationRoute: () => import('./ImageConfirmationPage'),
    HeroPhotosViewRoute: () => import('./HeroPhotosViewPage'),
    GalleryPickerRoute: () => import('./GalleryPickerPage'),
  }),
}
