import { PlainButton } from '../../../design/buttons/PlainButton'
import { showHXBottomSheet } from '../../../design/sheets/HXBottomSheet'
import type { MuteNotificationSettingType } from '../../users/settings'
import styles from './muteSheet.module.css'

const choices: Readonly<Record<MuteNotificationSettingType, string>> = {
  oneDay: '1 day',
  threeDays: '3 days',
  sevenDays: '7 days',
  indefinitely: 'Indefinitely',
}

/** Asks for how long notifications are muted. Returns null when they aren't. */
export const showMuteSheet = (): Promise<MuteNotificationSettingType | null> =>
  showHXBottomSheet<MuteNotificationSettingType>({ label: 'Mute Notifications' }, (close) => (
    <div className={styles.sheet}>
      <p className={styles.message}>
        {'You won’t get push notifications\n\n(Coach Interactions will not be muted)'}
      </p>
      {Object.entries(choices).map(([choice, text]) => (
        <PlainButton
          key={choice}
          className={styles.action}
          onClick={() => close(choice as MuteNotificationSettingType)}
        >
          {text}
        </PlainButton>
      ))}
      <PlainButton className={styles.cancel} onClick={() => close()}>
        Cancel
      </PlainButton>
    </div>
  ))
