import { halvexTheme } from './theme'
import { HXColors, HXPalette, HXRadius, HXShadows, HXTextStyles } from './tokens'

const { palette, zIndex } = halvexTheme

const named = (kind: string, values: object) =>
  Object.entries(values).map(([name, value]) => `--hx-${kind}-${name}: ${value}`)

const fonts = Object.entries(HXTextStyles).flatMap(([name, style]) => [
  `--hx-font-${name}: ${style.fontWeight} ${style.fontSize}/${style.lineHeight} ${style.fontFamily}`,
  `--hx-tracking-${name}: ${style.letterSpacing}`,
])

/**
 * The looks of the app for CSS Modules: `--hx-color-textPrimary`, `--hx-palette-primary-600`, `--hx-font-titleLarge`,
 * `--hx-tracking-titleLarge`, `--hx-shadow-md`, `--hx-radius-regular`, `--hx-zIndex-modal`. Material UI could make them,
 * too, but takes a phone a tenth of a second for it at each start.
 */
export const variables = `:root { ${[
  ...named('color', HXColors),
  ...Object.entries(HXPalette).flatMap(([name, tones]) => named(`palette-${name}`, tones)),
  ...named('palette-action', palette.action),
  ...fonts,
  ...named('shadow', HXShadows),
  ...named('radius', HXRadius),
  ...named('zIndex', zIndex),
].join('; ')} }`
