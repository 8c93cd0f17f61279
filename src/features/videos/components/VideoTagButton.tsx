/*
 * Shows the tags of a posted video as one pill and decides which of two sheets a press opens. One
 * state value names the open sheet, so the list of tagged people and the sheet for changing them
 * are never open together, and the first can hand over to the second.
 */
import { useState } from 'react'
import { AddIcon, PersonIcon } from '../../../design/icons'
import { useLastShown } from '../../../design/useLastShown'
import { useAppSelector } from '../../../store/hooks'
import type { AnnouncementDataVideo } from '../../announcements/announcement'
import { getTagText } from '../videoTags'
import { TaggedUsersModalSheet } from './TaggedUsersModalSheet'
import { UpdateTaggedUsersModalSheet } from './UpdateTaggedUsersModalSheet'
import styles from './VideoTagButton.module.css'

interface VideoTagButtonProps {
  announcementId: number
  tags: AnnouncementDataVideo['tags']
}

/** Says on a posted video who can be seen in it, and lets the team change that. */
export function VideoTagButton({ announcementId, tags }: VideoTagButtonProps) {
  // With tags [3, 7, 8] and 3 being Ann, this reads "Ann + 2 more"; without tags, "Tag Athletes".
  const text = useAppSelector(({ users }) => getTagText(tags, users))
  // Without a selected team the pill still shows its text but can't be pressed.
  const hasTeam = useAppSelector(({ groups }) => groups.selectedGroup !== undefined)
  const [sheet, setSheet] = useState<'tagged' | 'update'>()
  // Keeps both sheets out of the page until one is asked for, which matters where many videos are
  // listed.
  const wasOpened = useLastShown(sheet) !== undefined
  const close = () => setSheet(undefined)
  const Icon = tags.length > 0 ? PersonIcon : AddIcon
  return (
    <>
      <button
        type="button"
        className={styles.pill}
        disabled={!hasTeam}
        onClick={() => setSheet(tags.length > 0 ? 'tagged' : 'update')}
      >
        <Icon />
        <span className={styles.text}>{text}</span>
      </button>
      {wasOpened && (
        <>
          <TaggedUsersModalSheet
            open={sheet === 'tagged'}
            tags={tags}
            onAdd={() => setSheet('update')}
            onClose={close}
          />
          <UpdateTaggedUsersModalSheet
            open={sheet === 'update'}
            announcementId={announcementId}
            onClose={close}
          />
        </>
      )}
    </>
  )
}
