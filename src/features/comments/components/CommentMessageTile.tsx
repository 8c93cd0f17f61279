import { useRef } from 'react'
import { showDeleteDialog } from '../../../design/dialogs/dialogs'
import { HXOptionsModal } from '../../../design/sheets/HXOptionsModal'
import { showToast } from '../../../design/toasts/toast'
import { useWindowSize } from '../../../design/windowSize'
import { isValidLink } from '../../../lib/links'
import { useNavigation } from '../../../navigation'
import { useAppDispatch, useAppSelector, useAppServices, useAppStore } from '../../../store/hooks'
import { HeroPhotosViewRoute } from '../../files/filesRoutes'
import { saveMedia } from '../../files/saveMedia'
import { selectRole } from '../../memberships/membershipsSelectors'
import { ProfileRoute } from '../../profile/profileRoutes'
import { displayName, isCoach } from '../../users/user'
import { selectUser } from '../../users/usersSelectors'
import { hasThumbnail, isPicture } from '../attachments'
import { type CommunicationAction, optionsFor } from '../communicationOptions'
import { selectPlainText } from '../mentionsSelectors'
import { showCommunicationMenu } from './CommunicationMenu'
import { HXCommentMessageTile, type HXCommentMessageTileProps } from './HXCommentMessageTile'
import { LinkPreviewCard } from './LinkPreviewCard'
import { WrittenText } from './WrittenText'

type Drawn = 'ref' | 'author' | 'children' | 'onMediaTap' | 'onAuthorTap' | 'onOptions'

interface CommentMessageTileProps extends Omit<HXCommentMessageTileProps, Drawn> {
  authorId: number
  /** As it is stored, with mention tokens. */
  text: string
  mentions: readonly number[]
  onEdit: () => void
  onReport: () => void
  onDelete: () => void
}

/** A message of a chat, or a comment on a post, with all that can be done with it. */
export function CommentMessageTile(props: CommentMessageTileProps) {
  const { authorId, text, mentions, onEdit, onReport, onDelete, ...tile } = props
  const { itemLabel, media, onReply, onRetry, isRemoved } = tile
  const element = useRef<HTMLElement>(null)
  const navigate = useNavigation()
  const dispatch = useAppDispatch()
  const { getState } = useAppStore()
  const { browser, clipboard } = useAppServices()
  const isWide = useWindowSize().isBiggerThanMedium
  const author = useAppSelector((state) => selectUser(state, authorId))
  const groupId = useAppSelector(({ groups }) => groups.selectedGroup)

  function openMedia(index: number) {
    const address = media[index]
    if (!address) return
    if (isPicture(address)) {
      const pictures = media.filter(hasThumbnail)
      void navigate.push(HeroPhotosViewRoute, { pictures, index: pictures.indexOf(address) })
    } else if (!browser.open(address)) {
      showToast("Couldn't read file.")
    }
  }

  async function copy() {
    try {
      await clipboard.copy(selectPlainText(getState(), { text, mentions }))
    } catch {
      showToast('Something went wrong, please try again')
    }
  }

  const download = (links: readonly string[]) =>
    dispatch(saveMedia(links, { done: 'Download successful', failed: 'Failed to download media' }))

  async function remove() {
    if (await showDeleteDialog()) onDelete()
  }

  async function showOptions(position: { x: number; y: number }) {
    const state = getState()
    const links = media.filter(isValidLink)
    const isOwn = state.auth.userId === authorId
    const label = `${itemLabel} options`
    const options = optionsFor({ isOwn, role: selectRole(state), text, links })
      // A text that couldn't be sent can only be copied.
      .filter(({ action }) => !onRetry || action === 'copy')
    const chosen = await (isWide
      ? showCommunicationMenu({ label, options, position, anchor: element })
      : HXOptionsModal.show(label, options))
    const actions: Readonly<Record<CommunicationAction, () => void>> = {
      copy: () => void copy(),
      download: () => void download(links),
      edit: onEdit,
      report: onReport,
      reply: onReply,
      delete: () => void remove(),
    }
    if (chosen && element.current) actions[chosen.action]()
  }

  return (
    <HXCommentMessageTile
      {...tile}
      ref={element}
      author={author && { name: displayName(author), image: author.image, isCoach: isCoach(author, groupId) }}
      onMediaTap={openMedia}
      onAuthorTap={() => author && void navigate.push(ProfileRoute, { userId: authorId })}
      onOptions={showOptions}
    >
      {text.trim() && (
        <>
          <WrittenText text={text} mentions={mentions} />
          {!isRemoved && <LinkPreviewCard text={text} />}
        </>
      )}
    </HXCommentMessageTile>
  )
}
