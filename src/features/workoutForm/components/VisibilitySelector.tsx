/*
 * Chooses the teams that a workout is posted to. The field sums up the choice, and its sheet lists
 * the offered teams with check boxes. A tick goes through `toggleGroup` into the form's
 * `info.groups`, from which both the summary and the boxes are drawn again.
 */
import Checkbox from '@mui/material/Checkbox'
import { OverlappingPictures } from '../../../design/avatars/OverlappingPictures'
import { ProfilePicture } from '../../../design/avatars/ProfilePicture'
import { HXFocusSheetField } from '../../../design/fields/HXFocusSheetField'
import { PeopleIcon } from '../../../design/icons'
import { useAppSelector } from '../../../store/hooks'
import type { Group } from '../../groups/group'
import { toggleGroup } from '../workoutForm'
import { selectOfferedGroups } from '../workoutFormSelectors'
import type { FieldProps } from './FieldProps'
import styles from './SelectionFields.module.css'

/** Which teams see the workout. */
export function VisibilitySelector({ form: { info }, change, steps }: FieldProps) {
  const offered = useAppSelector(selectOfferedGroups)
  // Ids without an offered team are dropped: with groups 1 and 7 and teams 1 and 2 on offer, just
  // team 1 is left. The form's own list isn't changed by this.
  const selected = info.groups.flatMap((groupId) => offered.find(({ id }) => id === groupId) ?? [])
  // Toggling starts from the form before, not from the one rendered, so ticks in quick succession
  // add up.
  const select = (groupId: number) =>
    change((before) => ({ ...before, info: { ...before.info, ...toggleGroup(before.info, groupId) } }))
  return (
    <HXFocusSheetField
      {...steps}
      title="Post To"
      hasError={offered.length > 0 && selected.length === 0}
      content={<Summary offered={offered} selected={selected} />}
      sheetTitle="Post To"
      fullHeight
      sheetBody={() => <GroupSelectionModal offered={offered} selected={info.groups} onSelect={select} />}
    />
  )
}

function Summary({ offered, selected }: Record<'offered' | 'selected', readonly Group[]>) {
  // This has to come before the check for none: with no teams on offer both lengths are 0, and the
  // message about a missing group would show although `hasError` is false.
  if (selected.length === offered.length)
    return (
      <span className={styles.all}>
        <PeopleIcon />
        All teams
      </span>
    )
  if (selected.length === 0)
    return <span className={styles.missing}>At least one group must be selected</span>
  return (
    <OverlappingPictures
      groups={selected.map(({ id, name, picture }) => ({ id, name, imageUrl: picture }))}
    />
  )
}

interface GroupSelectionModalProps {
  offered: readonly Group[]
  selected: readonly number[]
  onSelect: (groupId: number) => void
}

/**
 * `selected` holds the form's raw ids here, not the groups that the summary gets.
 */
const GroupSelectionModal = ({ offered, selected, onSelect }: GroupSelectionModalProps) => (
  <>
    {offered.map(({ id, name, picture }) => (
      // biome-ignore lint/a11y/noLabelWithoutControl: it holds the check box
      <label key={id} className={styles.group}>
        <ProfilePicture name={name} imageUrl={picture} radius={16} isCircle={false} />
        <span className={styles.name}>{name}</span>
        <Checkbox checked={selected.includes(id)} onChange={() => onSelect(id)} />
      </label>
    ))}
    <p className={styles.hint}>
      If a Team is checked, they will see your post.
      <br />
      <br />
      Regardless of what you select, your workout data will be saved and counted towards Analytics.
    </p>
  </>
)
