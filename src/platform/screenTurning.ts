/** Which way up the screen is held. */
export interface ScreenTurning {
  /** `any` lets it turn with the phone; `usual` is upright on phones, where nothing but videos is made for their side. */
  hold(way: 'usual' | 'any' | 'landscape'): void
}

/** Browsers turn by themselves, and hold only what fills the screen. */
export const browserTurning: ScreenTurning = {
  hold(way) {
    const { orientation } = screen as { orientation?: { lock?(to: string): Promise<void>; unlock?(): void } }
    if (way === 'landscape') orientation?.lock?.(way).catch(() => {})
    else orientation?.unlock?.()
  },
}

export const phoneTurning: ScreenTurning = {
  hold(way) {
    void import('@capacitor/screen-orientation').then(({ ScreenOrientation }) =>
      way === 'any'
        ? ScreenOrientation.unlock()
        : ScreenOrientation.lock({ orientation: way === 'usual' ? 'portrait' : way }),
    )
  },
}
