import { showToast } from '../../design/toasts/toast'
import type { Navigation } from '../../navigation'
import type { SharedFile, SharedItem } from '../../platform/sharedContent'
import type { AppStore } from '../../store/types'
import { ShareToGroupRoute } from '../chats/chatsRoutes'
import { KeepDraft, UpdateMessageInfo } from '../chats/messagesOperations'
import { newUpload, UploadFile } from '../files/filesOperations'

const shareLimit = 9
const longer = 3500
const accepted = /\.(pdf|docx?|txt|xlsx|pptx?|csv|json|xml|jpe?g|png|webp|gif)$/i

interface ReceivingApp {
  readonly store: AppStore
  readonly navigation: Pick<Navigation, 'returnTo'>
  readonly linkHost: string | undefined
}

/** Begins a message with what came from another app, and asks where to send it. */
export async function receiveShared({ text, files }: SharedItem, app: ReceivingApp): Promise<void> {
  if (files.length > 0) await attach(files, app)
  else if (text && !isOurLink(text, app.linkHost)) {
    app.store.dispatch(KeepDraft())
    app.store.dispatch(UpdateMessageInfo({ text }))
    void app.navigation.returnTo(ShareToGroupRoute)
  }
}

/** The link service opens those. */
const isOurLink = (text: string, linkHost: string | undefined) =>
  linkHost !== undefined && text.startsWith(`https://${linkHost}`)

async function attach(files: readonly SharedFile[], { store, navigation }: ReceivingApp) {
  const suitable = files.filter(({ name }) => accepted.test(name))
  if (suitable.length > 0) store.dispatch(KeepDraft())
  const room = shareLimit - store.getState().messages.info.media.length
  const taken = suitable.slice(0, Math.max(0, room))
  const isTooMuch = suitable.length > taken.length
  if (isTooMuch) {
    const limit = `A maximum of ${shareLimit} attachments can be shared at once.`
    showToast(`${limit} Additional attachments were discarded.`, longer)
  }
  if (suitable.length < files.length) {
    const others = 'Only images and text can be shared in the chat'
    const tell = () =>
      taken.length === 0
        ? showToast(others)
        : showToast(`${others}. Other file types were discarded.`, longer)
    // The second notice waits until the first one could be read.
    setTimeout(tell, isTooMuch ? longer : 0)
  }
  if (taken.length === 0) return

  for (const shared of taken) {
    const upload = newUpload(await shared.open(), 'chat')
    void store.dispatch(UploadFile(upload))
    store.dispatch(UpdateMessageInfo({ attach: upload.fileId }))
  }
  void navigation.returnTo(ShareToGroupRoute)
}
