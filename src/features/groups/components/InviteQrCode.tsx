import { QRCodeSVG } from 'qrcode.react'
import { HXLoadingIndicator } from '../../../design/views/HXLoadingIndicator'
import styles from './InviteQrCode.module.css'

/** An invitation to be scanned from the screen. It shows progress until there is a link. */
export const InviteQrCode = ({ link }: { readonly link: string | undefined }) => (
  <div className={styles.code}>
    {link ? (
      <QRCodeSVG value={link} title="QR code of the invitation" className={styles.image} />
    ) : (
      <HXLoadingIndicator label="Making the invitation" />
    )}
  </div>
)
