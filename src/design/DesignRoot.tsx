import '@fontsource-variable/readex-pro/wght.css'
import './theme/global.css'
import './light/light.css'
import CssBaseline from '@mui/material/CssBaseline'
import GlobalStyles from '@mui/material/GlobalStyles'
import { StyledEngineProvider, ThemeProvider } from '@mui/material/styles'
import type { ReactNode } from 'react'
import { useFocusOnPress } from './buttons/useFocusOnPress'
import { PresentedViews } from './present'
import { halvexTheme } from './theme/theme'
import { variables } from './theme/variables'
import { Toasts } from './toasts/Toasts'

/**
 * Later layers win, and what is in no layer wins over them all: a class of a CSS Module over a text style, a text
 * style over Material UI, Material UI over the bare elements.
 */
const layers = <GlobalStyles styles="@layer base, mui, text;" />

/**
 * Theme, base styles, and the place where dialogs, sheets and toasts appear. It stands inside the store's provider,
 * so that what a sheet shows can read the store like any page.
 */
export function DesignRoot({ children }: { children: ReactNode }) {
  useFocusOnPress()
  return (
    <StyledEngineProvider enableCssLayer>
      {layers}
      {/* React puts it into the head. In the body, each later style sheet would have the whole page laid out anew. */}
      <style href="variables" precedence="theme">
        {variables}
      </style>
      <ThemeProvider theme={halvexTheme}>
        <CssBaseline />
        {children}
        <PresentedViews />
        <Toasts />
      </ThemeProvider>
    </StyledEngineProvider>
  )
}
