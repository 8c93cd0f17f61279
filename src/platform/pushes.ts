import type { Unsubscribe } from './inbox'

/** A push message: what it tells of, and what the phone shows of it. */
export interface PushMessage {
  /** Plain JSON, as it came from outside. */
  readonly notification: unknown
  /** Without it the message only brings news to the app. */
  readonly alert?: { readonly title?: string; readonly body?: string }
}

export interface PushListeners {
  /** Gets what is pushed while the app is open. */
  readonly onMessage: (message: PushMessage) => void
  /** Gets what somebody tapped in the phone's own list, also the push that started the app. */
  readonly onOpened: (message: PushMessage) => void
  /** Gets the notification of every new chat message, whether or not it is pushed too. */
  readonly onChatMessage: (notification: unknown) => void
  /** Gets how much is unread, after the user has read something on one of their devices. */
  readonly onRead: (counts: unknown) => void
  /** Told when something may have been missed: in a long break, or while the app started. */
  readonly onMissed: () => void
}

/** How the app hears of something at once, and the phone while the app is closed. */
export interface Pushes {
  /** Tells what happens for a user from now on. */
  listen(uid: number, listeners: PushListeners): Unsubscribe
  /** Names this device to whoever sends pushes; nothing where there are none. */
  getToken(): Promise<string | undefined>
  /** Tells of every new name of this device. */
  listenForTokens(onToken: (token: string) => void): Unsubscribe
  deleteToken(): Promise<void>
  /** Whether pushes may be shown, asking if need be; nothing where there are none. */
  requestPermission(): Promise<boolean | undefined>
  /** Sets the number on the app's icon, where the device has one there. */
  setBadge(count: number): Promise<void>
}

/** The name of this device's model, as far as its browser tells it. */
export function deviceName(userAgent = globalThis.navigator?.userAgent ?? ''): string {
  const [, model] = /Android[^;]*; ([^;)]+?)(?: Build\/[^;)]*)?[;)]/.exec(userAgent) ?? []
  return model ?? /iPhone|iPad|Macintosh|Windows|Linux/.exec(userAgent)?.[0] ?? 'Browser'
}
