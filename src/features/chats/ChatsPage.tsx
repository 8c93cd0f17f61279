import Slide from '@mui/material/Slide'
import { useEffect, useRef, useState } from 'react'
import { useLastShown } from '../../design/useLastShown'
import { Kept, useLayer } from '../../navigation'
import { useAppDispatch, useAppSelector } from '../../store/hooks'
import { useLoaded } from '../../store/useLoaded'
import { ChatMessagesPage } from './ChatMessagesPage'
import { ChatsListPage } from './ChatsListPage'
import styles from './ChatsPage.module.css'
import { closeChat, GetChats, type OpenChat } from './chatsOperations'

/** The tab of the chats: their list, and over it the one that is open. */
export default function ChatsPage() {
  const dispatch = useAppDispatch()
  const current = useAppSelector(({ chats }) => chats.currentChat)
  const isSharing = useAppSelector(({ chats }) => chats.isSharing)
  const isInFront = useAppSelector(({ home }) => home.tab === 'chats')
  const isOpen = current !== undefined
  const hasTeam = useAppSelector(({ groups }) => groups.selectedGroup !== undefined)
  const loaded = useLoaded(GetChats, hasTeam ? undefined : false)
  // The list can't be seen once the chat has come in.
  const [isCovered, setCovered] = useState(isOpen)
  const opener = useRef<Element>(null)
  useLayer(isInFront && (isOpen || isSharing), () => void dispatch(closeChat()))

  return (
    <div className={styles.tab}>
      <Kept shown={!isCovered}>
        <ChatsListPage {...loaded} />
      </Kept>
      <Slide
        in={isOpen}
        direction="left"
        mountOnEnter
        unmountOnExit
        onEnter={() => {
          opener.current = document.activeElement
        }}
        onEntered={() => setCovered(true)}
        onExit={() => setCovered(false)}
        onExited={() => opener.current instanceof HTMLElement && opener.current.focus()}
      >
        <div className={styles.chat}>
          <Shown chat={current} />
        </div>
      </Slide>
    </div>
  )
}

function Shown({ chat }: { chat: OpenChat | undefined }) {
  const frame = useRef<HTMLDivElement>(null)
  const shown = useLastShown(chat)
  useEffect(() => {
    // A field of the chat may have taken the focus already.
    if (!frame.current?.contains(document.activeElement)) frame.current?.focus({ preventScroll: true })
  }, [])
  return (
    shown && (
      <div ref={frame} tabIndex={-1} className={styles.chat}>
        <ChatMessagesPage key={shown.chatId} {...shown} />
      </div>
    )
  )
}
