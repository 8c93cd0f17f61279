import { fade, slide } from '../../navigation'
import { WindowSize, windowSizeOf } from '../windowSize'

const fillsWindow = () => windowSizeOf(window.innerWidth) === WindowSize.compact

/**
 * For the routes of pages that are an `HXPage` or an `AdaptivePageDialog`: on wider windows these lie over the page
 * that they were opened from, which one may need to see.
 */
export const panel = {
  opaque: fillsWindow,
  transition: () => (fillsWindow() ? slide : fade({ forward: 150, back: 150 })),
}
