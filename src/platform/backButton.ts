import { isPhone } from './device'

/** Android's back button: `goBack` says whether there was something to go back to; else the app is left. */
export function followBackButton(goBack: () => boolean): void {
  if (!isPhone()) return
  void import('@capacitor/app').then(({ App }) =>
    App.addListener('backButton', () => {
      if (!goBack()) void App.exitApp()
    }),
  )
}
