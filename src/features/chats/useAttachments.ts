import type { ClipboardEvent, RefObject } from 'react'
import { showToast } from '../../design/toasts/toast'
import { useAppDispatch, useAppSelector, useAppStore } from '../../store/hooks'
import { newUpload, takeStoredFiles, UploadFile } from '../files/filesOperations'
import { usePickGif } from '../files/usePickGif'
import { attachmentLimit, pickMedia } from './components/MediaPicker'
import { UpdateMessageInfo } from './messagesOperations'
import { selectDraftFiles } from './messagesSelectors'
import { takePasted } from './pastedFiles'

/** The files of the message that is being written in a field. */
export function useAttachments(field: RefObject<HTMLElement | null>) {
  const dispatch = useAppDispatch()
  const { getState } = useAppStore()
  const pickGif = usePickGif()

  async function attach(choose: (room: number) => ReturnType<typeof pickMedia>) {
    const room = attachmentLimit - getState().messages.info.media.length
    if (room <= 0) return showToast(`You can attach up to ${attachmentLimit} files`)
    const chosen = await choose(room)
    // It is dropped when the user has left the chat meanwhile.
    if (!chosen || !field.current) return
    for (const file of chosen.files) {
      const upload = newUpload(file, 'chat')
      void dispatch(UploadFile(upload))
      dispatch(UpdateMessageInfo({ attach: upload.fileId }))
    }
    if (!chosen.gifUrl) return
    const [gif] = dispatch(takeStoredFiles([chosen.gifUrl]))
    dispatch(UpdateMessageInfo({ attach: gif }))
  }

  return {
    files: useAppSelector(selectDraftFiles),
    add: () => attach((room) => pickMedia({ room, pickGif })),
    paste(event: ClipboardEvent) {
      const { files, types } = event.clipboardData
      // A text is pasted by the field itself, also when pictures come with it.
      if (types.includes('text/plain') || files.length === 0) return
      event.preventDefault()
      void attach(async (room) => ({ files: takePasted([...files], room) }))
    },
    remove: (id: string) => dispatch(UpdateMessageInfo({ detach: id })),
  }
}
