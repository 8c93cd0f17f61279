import { useAppServices } from '../../store/hooks'

/** Opens the page that says what counts for a streak. */
export function useStreakGuide(): () => void {
  const { browser, settings } = useAppServices()
  return () => void browser.open(`${settings.website}/guide/personal-streak/`)
}
