import { useState } from 'react'
import { HXButton } from '../../../design/buttons/HXButton'
import { showDiscardChangesDialog } from '../../../design/dialogs/NativeDialog'
import { HXTextFieldTitled } from '../../../design/fields/HXTextFieldTitled'
import { HXPage } from '../../../design/views/HXPage'
import { LoadingVeil } from '../../../design/views/LoadingVeil'
import { useLeaveGuard, useNavigation, usePage } from '../../../navigation'
import { useAppDispatch, useAppSelector, usePending } from '../../../store/hooks'
import { NotesField } from '../../comments/components/NotesField'
import { useTeamMentions } from '../../comments/components/useTeamMentions'
import { AddMediaGallery } from '../../files/components/AddMediaGallery'
import { cancelTransfer } from '../../files/transfers'
import { usePhotos } from '../../files/usePhotos'
import { SetTab } from '../../home/home'
import { useFormTeam } from '../../outbox/useFormTeam'
import { type AnnouncementInfo, isNew, isValid, type PlainDataInfo } from '../announcement'
import { CreateAnnouncement, UpdateAnnouncement } from '../announcementsOperations'
import { submitPost } from '../submitPost'

const mostImages = 3

/** Writes a post. It is sent as soon as its pictures are uploaded, while its author goes on. */
export function CreateAnnouncementForm({ start }: { start: AnnouncementInfo<PlainDataInfo> }) {
  const dispatch = useAppDispatch()
  const navigate = useNavigation()
  const { close } = usePage()
  const groupId = useFormTeam()
  const isSending = usePending(CreateAnnouncement, UpdateAnnouncement)
  const [message, setMessage] = useState(start.message ?? '')
  const [images, setImages] = useState(start.data.images)
  const { add, remove } = usePhotos({
    photos: images,
    most: mostImages,
    location: 'announcement',
    change: setImages,
  })
  const files = useAppSelector((state) => state.files.files)
  const details = useTeamMentions({
    existing: { text: start.details ?? '', mentions: start.mentions },
  })

  const isChanged =
    message !== (start.message ?? '') ||
    images !== start.data.images ||
    details.encode().text !== (start.details ?? '')
  useLeaveGuard(async () => {
    const mayLeave = !isChanged || (await showDiscardChangesDialog())
    if (mayLeave) for (const fileId of images) if (!start.data.images.includes(fileId)) cancelTransfer(fileId)
    return mayLeave
  })

  function submit() {
    const { text, mentions } = details.encode()
    const data = { ...start.data, images }
    dispatch(submitPost({ ...start, message, details: text || undefined, mentions, data }, groupId))
    close()
    if (isNew(start)) {
      dispatch(SetTab('feed'))
      void navigate.toFirstPage()
    }
  }

  return (
    <LoadingVeil isLoading={isSending}>
      <HXPage
        title={isNew(start) ? 'New Post' : 'Edit Post'}
        onClose={navigate.back}
        alignEnd
        footer={
          <HXButton
            type="secondary"
            label={isNew(start) ? 'Share Post' : 'Update Post'}
            isEnabled={isValid({ ...start, message })}
            onPressed={submit}
          />
        }
      >
        <HXTextFieldTitled
          title="Title"
          hint="Get your team's attention"
          maxLength={80}
          autoCapitalize="sentences"
          value={message}
          onChanged={setMessage}
        />
        <NotesField
          controller={details}
          title="Details"
          hint="What would you like to share with the team?"
          minLines={4}
          maxLines={5}
        />
        <AddMediaGallery
          files={images.flatMap((fileId) => files[fileId] ?? [])}
          maxFiles={mostImages}
          onAdd={() => void add()}
          onRemove={remove}
        />
      </HXPage>
    </LoadingVeil>
  )
}
