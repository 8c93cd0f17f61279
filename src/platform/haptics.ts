export interface Haptics {
  /** A medium tap under the thumb, where the device can give one. */
  impact(): void
}

export const haptics: Haptics = {
  impact() {
    navigator.vibrate?.(40)
  },
}
