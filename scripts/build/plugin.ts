import type { ConfigEnv } from 'vite'

/** Lets a plugin change only the app that people get: not the back end, the tests, or what a developer works on. */
export const isAppBuild = (_: unknown, { command, isSsrBuild }: ConfigEnv) =>
  command === 'build' && !isSsrBuild

/** Replaces what others have written. Where an update has changed that, the build stops. */
export function replaceAll(text: string, place: RegExp, by: (...found: string[]) => string): string {
  if (text.search(place) < 0) throw new Error(`The build finds no ${place} any more in ${text.slice(0, 500)}`)
  return text.replace(place, by)
}
