import type { Unsubscribe } from './inbox'

export interface CrashReports {
  /** Records an error that the user wasn't told of. Never fails. */
  report(error: unknown): void
}

export const consoleReports: CrashReports = {
  report: (error) => console.error(error),
}

/** Reports over the phone's own service, which keeps them until there is a network. */
export const phoneReports: CrashReports = {
  async report(error) {
    const message = error instanceof Error ? `${error.name}: ${error.message}` : String(error)
    const stacktrace = stackFrames(error instanceof Error ? error.stack : undefined)
    try {
      const { FirebaseCrashlytics } = await import('@capacitor-firebase/crashlytics')
      await FirebaseCrashlytics.recordException({ message, stacktrace })
    } catch {
      consoleReports.report(error)
    }
  },
}

/** The lines `at load (https://localhost/assets/index.js:10:5)` of an error's stack. */
export function stackFrames(stack = '') {
  const lines = stack.matchAll(/^\s*at (?:(.+) \()?(.+?):(\d+):\d+\)?$/gm)
  return Array.from(lines, ([, functionName = '', fileName = '', line]) => ({
    functionName,
    fileName,
    lineNumber: Number(line),
  }))
}

/** Reports what nobody caught, for as long as the page lives. */
export function reportUncaught({ report }: CrashReports, page: Window = window): Unsubscribe {
  const onError = ({ error, message }: ErrorEvent) => {
    // Only says that something which grew meanwhile is measured a frame later.
    if (!message.startsWith('ResizeObserver loop')) report(error ?? message)
  }
  const onRejection = (event: PromiseRejectionEvent) => report(event.reason)
  page.addEventListener('error', onError)
  page.addEventListener('unhandledrejection', onRejection)
  return () => {
    page.removeEventListener('error', onError)
    page.removeEventListener('unhandledrejection', onRejection)
  }
}
