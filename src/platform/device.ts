declare global {
  interface Window {
    /** The phone's bridge puts this there before any script of the page runs; a browser has none. */
    readonly Capacitor?: { isNativePlatform?(): boolean; getPlatform?(): string }
  }
}

/** Whether the page runs inside the phone app. Asks without loading anything. */
export function isPhone(): boolean {
  return window.Capacitor?.isNativePlatform?.() === true
}

export function platformName(): string {
  return isPhone() ? (window.Capacitor?.getPlatform?.() ?? 'android') : 'web'
}
