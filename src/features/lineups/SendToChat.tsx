import { useEffect, useState } from 'react'
import { HXButton } from '../../design/buttons/HXButton'
import { ShareIcon } from '../../design/icons'
import { HXFailedState } from '../../design/views/HXFailedState'
import { HXLoadingIndicator } from '../../design/views/HXLoadingIndicator'
import { type ArgsOf, useNavigation } from '../../navigation'
import { useAppDispatch, useAppSelector, useAppServices } from '../../store/hooks'
import { useLoaded } from '../../store/useLoaded'
import { GetChats, openChat } from '../chats/chatsOperations'
import { selectGroupChats } from '../chats/chatsSelectors'
import { emptyMessageInfo } from '../chats/message'
import { sendMessage } from '../chats/messagesOperations'
import { NotesField } from '../comments/components/NotesField'
import { useTeamMentions } from '../comments/components/useTeamMentions'
import { newUpload, UploadFile } from '../files/filesOperations'
import { HeroPhotosViewRoute } from '../files/filesRoutes'
import { DialogPage } from './components/DialogPage'
import { type DrawnBoard, drawStoredBoard } from './drawnBoard'
import type { SendToChatRoute } from './lineupsRoutes'
import { selectLineups } from './lineupsSelectors'
import styles from './SendToChat.module.css'

/** Sends a picture of the board to the whole team, with a word to it. */
export default function SendToChat(board: ArgsOf<typeof SendToChatRoute>) {
  const dispatch = useAppDispatch()
  const navigate = useNavigation()
  const { haptics } = useAppServices()
  const controller = useTeamMentions()
  const chats = useAppSelector(selectGroupChats)
  const chatId = chats?.find(({ type }) => type === 'group')?.id
  const { failure, reload } = useLoaded(GetChats)
  const upload = useUpload(board)
  const { path } = upload

  // The picture is uploaded while the text is written.
  useEffect(() => void dispatch(UploadFile(upload)), [dispatch, upload])

  function send() {
    if (chatId === undefined) return
    haptics.impact()
    const info = { ...emptyMessageInfo, ...controller.encode(), media: [upload.fileId], chatId }
    void dispatch(sendMessage(info))
    void dispatch(openChat(navigate, { chatId }))
  }

  return (
    <DialogPage title="Send Screenshot to Chat">
      <div className={styles.content}>
        <NotesField
          controller={controller}
          title="Your Message"
          hint="Add a message for your team"
          minLines={5}
          maxLines={5}
        />
        <p className={styles.label}>Lineups Screenshot Preview</p>
        <button
          type="button"
          className={styles.preview}
          onClick={() => void navigate.push(HeroPhotosViewRoute, { pictures: [path] })}
        >
          <img src={path} alt="Your lineups" />
        </button>
      </div>
      <footer className={styles.footer}>
        {chatId === undefined && failure ? (
          <HXFailedState message={failure.message} onRetry={reload} />
        ) : chats === undefined ? (
          <HXLoadingIndicator />
        ) : (
          <HXButton
            type="secondary"
            height={48}
            label="Share to Chat"
            leadingIcon={ShareIcon}
            isEnabled={chatId !== undefined}
            onPressed={send}
          />
        )}
      </footer>
    </DialogPage>
  )
}

/** The picture on its way. When somebody changes the board while the text is written, the team is sent the new one. */
function useUpload(board: DrawnBoard) {
  const dispatch = useAppDispatch()
  const lineups = useAppSelector(selectLineups)
  const [drawn, setDrawn] = useState(() => uploadOf(board))
  useEffect(() => {
    if (lineups === drawn.lineups) return
    let isOld = false
    dispatch(drawStoredBoard()).then(
      (next) => next && !isOld && setDrawn(uploadOf(next)),
      // Without a line there is nothing newer to show either.
      () => {},
    )
    return () => {
      isOld = true
    }
  }, [dispatch, lineups, drawn])
  return drawn.upload
}

const uploadOf = ({ lineups, picture }: DrawnBoard) => ({ lineups, upload: newUpload(picture, 'chat') })
