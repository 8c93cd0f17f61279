import { slide, type Transition } from '../../navigation'
import styles from './postingMenuTransition.module.css'

/** The menu's disc carries on into the new page and uncovers it. */
const uncover: Transition = {
  forward: 500,
  back: 300,
  easing: 'ease-in-out',
  page: [{ opacity: 0 }, { opacity: 1, offset: 0.4 }, { opacity: 1 }],
  over: {
    className: styles.disc ?? '',
    frames: [{ transform: 'none' }, { transform: 'none', offset: 0.4 }, { transform: 'scale(0)' }],
  },
}

/** How a page comes in that can be opened from the posting menu and from elsewhere. */
export const postingMenuTransition = ({ pushedFromPostMenu = false }): Transition =>
  pushedFromPostMenu ? uncover : slide
