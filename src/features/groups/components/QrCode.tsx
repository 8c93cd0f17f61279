/*
 * Opens a bottom sheet with the selected team's picture, its name and a QR code of the invite link
 * for athletes. Nothing is passed in: the sheet's content reads group and link from the store
 * itself.
 */
import { showHXBottomSheet } from '../../../design/sheets/HXBottomSheet'
import { HXDivider } from '../../../design/views/HXDivider'
import { HXEmptyState } from '../../../design/views/HXEmptyState'
import { useAppSelector } from '../../../store/hooks'
import { selectInviteLink } from '../../links/linksSelectors'
import { selectSelectedGroup } from '../groupsSelectors'
import { GroupProfilePicture } from './GroupProfilePicture'
import { InviteQrCode } from './InviteQrCode'
import styles from './QrCode.module.css'

export const showQrCode = (): Promise<unknown> =>
  showHXBottomSheet({ title: 'Invite Teammates' }, () => <QrCode />)

function QrCode() {
  const group = useAppSelector(selectSelectedGroup)
  const link = useAppSelector((state) => selectInviteLink(state, 'athlete'))
  // An eighth of the window's width, which counts as 640 pixels at most: a window of 400 gives 50,
  // one of 1200 gives 80.
  const radius = Math.min(window.innerWidth, 640) / 8
  if (!group) return <HXEmptyState message="Unable to load team information" />
  return (
    <>
      <HXDivider />
      <div className={styles.content}>
        <GroupProfilePicture pictureUrl={group.picture} teamName={group.name} radius={radius} isCircular />
        <p className={styles.title}>Scan to join {group.name}</p>
        <div className={styles.code}>
          <InviteQrCode link={link} />
        </div>
      </div>
    </>
  )
}
