import { createTheme } from '@mui/material/styles'
import { components } from './components'
import { fontFamily, HXPalette, HXTextStyles } from './tokens'

const { primary, neutral, orange, red, green } = HXPalette
const { titleLarge, titleMedium, titleSmall, bodyLarge, bodyMedium, bodySmall, labelLarge } = HXTextStyles

/** The app's one theme, a light one, for Material UI's parts. */
export const halvexTheme = createTheme({
  palette: {
    primary: { ...primary, contrastText: '#FFFFFF' },
    secondary: { main: orange.main, contrastText: neutral.main },
    error: { ...red, contrastText: '#FFFFFF' },
    warning: { main: orange[500], contrastText: '#FFFFFF' },
    success: { main: green.main, contrastText: '#FFFFFF' },
    info: { main: primary.main, contrastText: '#FFFFFF' },
    text: { primary: neutral[900], secondary: neutral[700], disabled: neutral[400] },
    background: { default: neutral[50], paper: '#FFFFFF' },
    divider: neutral[100],
  },
  // The borders between window sizes, so that `theme.breakpoints` and `WindowSize` agree.
  breakpoints: { values: { xs: 0, sm: 600, md: 840, lg: 1200, xl: 1600 } },
  shape: { borderRadius: 8 },
  typography: {
    fontFamily,
    h5: HXTextStyles.headlineSmall,
    h6: titleLarge,
    subtitle1: titleMedium,
    subtitle2: titleSmall,
    body1: bodyLarge,
    body2: bodyMedium,
    caption: bodySmall,
    button: { ...labelLarge, fontWeight: 500, textTransform: 'none' },
  },
  motion: { reducedMotion: 'system' },
  focusVisible: true,
  components,
})
