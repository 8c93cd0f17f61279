import { useState } from 'react'
import { HXButton } from '../../design/buttons/HXButton'
import { showDiscardChangesDialog } from '../../design/dialogs/NativeDialog'
import { showToast } from '../../design/toasts/toast'
import { HXPage } from '../../design/views/HXPage'
import { useWindowSize } from '../../design/windowSize'
import { reasonOf } from '../../lib/failure'
import { useLeaveGuard, useNavigation, usePage, usePageTitle } from '../../navigation'
import { toFailure } from '../../store/failures'
import { useAppDispatch, useAppSelector, usePending } from '../../store/hooks'
import { quietly } from '../../store/operation'
import { usePictureUpload } from '../files/usePictureUpload'
import { baseOf } from '../outbox/baseOf'
import { useFormTeam } from '../outbox/useFormTeam'
import { AddProfilePicture } from './components/AddProfilePicture'
import { GroupConfig } from './components/GroupConfig'
import styles from './GroupSettingsPage.module.css'
import { changesOf, type Group, type GroupInfo } from './group'
import { UpdateGroup } from './groupsOperations'
import { selectUserGroups } from './groupsSelectors'

/** Where coaches change their team's name, sport, description and picture. */
export default function GroupSettingsPage() {
  usePageTitle('Team Settings')
  const groupId = useFormTeam()
  const group = useAppSelector((state) => selectUserGroups(state).find(({ id }) => id === groupId))
  // Others may change the team meanwhile, or take this coach out of it.
  const [before] = useState(group)
  return before && <EditGroup before={before} />
}

function EditGroup({ before }: { readonly before: Group }) {
  const dispatch = useAppDispatch()
  const navigate = useNavigation()
  const { close } = usePage()
  const { isBiggerThanMedium } = useWindowSize()
  const isSaving = usePending(UpdateGroup)
  const [edited, setEdited] = useState<GroupInfo>({})
  /** What couldn't be saved, as it seemed: any of it may be stored. */
  const [tries, setTries] = useState<readonly GroupInfo[]>([])
  const base = baseOf<Group>(before, tries, edited)
  const upload = usePictureUpload('groupProfilePicture', { openFrontFace: true })
  const isUnchanged = !changesOf(base, edited)

  const edit = (change: GroupInfo) => setEdited((earlier) => ({ ...earlier, ...change }))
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
    const result = await dispatch(quietly(UpdateGroup({ before: base, info: edited })))
    if (UpdateGroup.fulfilled.match(result)) close()
    else {
      setTries([...tries, edited])
      showToast(reasonOf(toFailure(result.error), 'Failed to update group'))
    }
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
        info={{ ...before, ...edited }}
        onChanged={edit}
        picture={
          <AddProfilePicture
            isTeam
            name={before.name}
            imageUrl={edited.picture ?? before.picture}
            isLoading={upload.isUploading}
            onPressed={choosePicture}
          />
        }
      />
    </HXPage>
  )
}
