import ButtonBase from '@mui/material/ButtonBase'
import { showHXBottomSheet } from '../../../design/sheets/HXBottomSheet'
import type { MuteNotificationSettingType } from '../../users/settings'
import styles from './muteSheet.module.css'

const choices: Readonly<Record<MuteNotificationSettingType, string>> = {
  oneDay: '1 day',
  threeDays: '3 days',
  sevenDays: '7 days',
  indefinitely: 'Indefinitely',
}

/** Asks for how long notifications are muted. Answers null when they aren't. */
export const showMuteSheet = (): Promise<MuteNotificationSettingType | null> =>
  showHXBottomSheet<MuteNotificationSettingType>({ label: 'Mute Notifications' }, (close) => (
    <div className={styles.sheet}>
      <p className={styles.message}>
        {'You won’t get push notifications\n\n(Coach Interactions will not be muted)'}
      </p>
      {Object.entries(choices).map(([choice, text]) => (
        <ButtonBase
          key={choice}
          className={styles.action}
          onClick={() => close(choice as MuteNotificationSettingType)}
        >
          {text}
        </ButtonBase>
      ))}
      <ButtonBase className={styles.cancel} onClick={() => close()}>
        Cancel
      </ButtonBase>
    </div>
  ))
