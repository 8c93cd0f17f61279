import { showErrorDialog } from '../../design/dialogs/dialogs'
import { quietly } from '../../store/operation'
import type { AppState } from '../../store/state'
import type { AppDispatch, StoreExtra } from '../../store/types'
import type { LinkType } from './link'
import { CreatePostLink } from './linksOperations'
import { selectPostLink } from './linksSelectors'
import { shareLink } from './shareLinks'

/** Hands the link to a post of the selected team to another app. */
export const sharePost =
  (postId: number, type: LinkType) =>
  async (dispatch: AppDispatch, getState: () => AppState, { services }: StoreExtra): Promise<void> => {
    const known = selectPostLink(getState(), postId, type)
    if (known) return shareLink(services, type, known)
    const result = await dispatch(quietly(CreatePostLink({ postId, type })))
    if (CreatePostLink.fulfilled.match(result)) await shareLink(services, type, result.payload.link)
    else await showErrorDialog('Error', 'Please try again later.')
  }
