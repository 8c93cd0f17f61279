import { useState } from 'react'
import { HXButton } from '../../design/buttons/HXButton'
import { showDiscardChangesDialog } from '../../design/dialogs/NativeDialog'
import { showToast } from '../../design/toasts/toast'
import { HXPage } from '../../design/views/HXPage'
import { useWindowSize } from '../../design/windowSize'
import { useLeaveGuard, useNavigation, usePage, usePageTitle } from '../../navigation'
import { useAppDispatch, useAppSelector, usePending } from '../../store/hooks'
import { quietly } from '../../store/operation'
import { usePictureUpload } from '../files/usePictureUpload'
import { AddProfilePicture } from './components/AddProfilePicture'
import { GroupConfig } from './components/GroupConfig'
import styles from './GroupSettingsPage.module.css'
import { changesOf, type Group, type GroupInfo } from './group'
import { UpdateGroup } from './groupsOperations'
import { selectSelectedGroup } from './groupsSelectors'

/** Where coaches change their team's name, sport, description and picture. */
export default function GroupSettingsPage() {
  usePageTitle('Team Settings')
  const group = useAppSelector(selectSelectedGroup)
  // Edits of one team are never saved to another.
  return group && <EditGroup key={group.id} group={group} />
}

function EditGroup({ group }: { readonly group: Group }) {
  const dispatch = useAppDispatch()
  const navigate = useNavigation()
  const { close } = usePage()
  const { isBiggerThanMedium } = useWindowSize()
  const isSaving = usePending(UpdateGroup)
  const [edited, setEdited] = useState<GroupInfo>({})
  const upload = usePictureUpload('groupProfilePicture', { openFrontFace: true })
  const isUnchanged = !changesOf(group, edited)

  const edit = (change: GroupInfo) => setEdited((before) => ({ ...before, ...change }))
  async function choosePicture() {
    // Without one the team keeps the picture that it has.
    const picture = await upload.choose()
    if (picture) edit({ picture })
  }

  async function askToDiscard() {
    const isDiscarded = await showDiscardChangesDialog()
    if (isDiscarded) upload.cancel()
    return isDiscarded
  }
  useLeaveGuard(() => !isSaving && ((isUnchanged && !upload.isUploading) || askToDiscard()))

  async function save() {
    if (edited.name?.trim() === '') {
      showToast('Please enter a team name')
      return
    }
    const result = await dispatch(quietly(UpdateGroup({ groupId: group.id, ...edited })))
    if (UpdateGroup.fulfilled.match(result)) close()
    else showToast('Failed to update group')
  }

  return (
    <HXPage
      title="Team Settings"
      onClose={navigate.back}
      footer={
        <div className={styles.buttons}>
          {isBiggerThanMedium && <HXButton type="tertiary" label="Cancel" onPressed={navigate.back} />}
          <HXButton
            type="primary"
            label="Save Changes"
            isLoading={isSaving}
            isEnabled={!isUnchanged && !upload.isUploading}
            onPressed={save}
          />
        </div>
      }
    >
      <GroupConfig
        isEditing
        info={{ ...group, ...edited }}
        onChanged={edit}
        picture={
          <AddProfilePicture
            isTeam
            name={group.name}
            imageUrl={edited.picture ?? group.picture}
            isLoading={upload.isUploading}
            onPressed={choosePicture}
          />
        }
      />
    </HXPage>
  )
}
