/*
 * Opens a bottom sheet with the selected team's picture, its name and a QR code of the athletes'
 * invite link. The content reads the team and the link from the store itself, so `show` needs no
 * arguments. Without a team, a message takes the place of the whole content.
 */
import { showHXBottomSheet } from '../../design/sheets/HXBottomSheet'
import { HXDivider } from '../../design/views/HXDivider'
import { HXEmptyState } from '../../design/views/HXEmptyState'
import { useAppSelector } from '../../store/hooks'
import { selectInviteLink } from '../links/linksSelectors'
import { GroupProfilePicture } from './components/GroupProfilePicture'
import { InviteQrCode } from './components/InviteQrCode'
import { selectSelectedGroup } from './groupsSelectors'
import styles from './QrCodeSheet.module.css'

/** Lets people scan the way into the selected team, as its athletes. */
export const QrCodeSheet = {
  show: (): Promise<unknown> => showHXBottomSheet({ title: 'Invite Teammates' }, () => <QrCodeComponent />),
}

function QrCodeComponent() {
  const group = useAppSelector(selectSelectedGroup)
  // The role is fixed here, so the code lets people in as athletes. While the store has no such
  // link, InviteQrCode shows progress in its place.
  const link = useAppSelector((state) => selectInviteLink(state, 'athlete'))
  // A circular picture is twice its radius wide, so this makes it a quarter of the window's width,
  // up to 160 pixels: 400 gives a radius of 50, 1280 gives 80.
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
