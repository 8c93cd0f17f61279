import type { Components, Theme } from '@mui/material/styles'
import { HXColors, HXPalette, HXRadius, HXTextStyles } from './tokens'

const { primary, neutral, orange } = HXPalette
const { titleSmall, bodyMedium, labelMedium, labelLarge } = HXTextStyles
const regular = HXRadius.regular

/** What Material UI's own parts look like everywhere in the app. */
export const components: Components<Omit<Theme, 'components'>> = {
  MuiButtonBase: { defaultProps: { disableRipple: true } },
  MuiButton: {
    defaultProps: { disableElevation: true },
    styleOverrides: {
      root: { borderRadius: regular, minHeight: 40 },
      contained: { ...labelMedium, fontWeight: 500 },
    },
  },
  MuiIconButton: {
    styleOverrides: {
      root: { color: neutral.main, minWidth: 48, height: 48 },
      sizeSmall: {
        minWidth: 32,
        height: 32,
        // As in thumb.module.css.
        '&::after': { position: 'absolute', inset: 'min(0px, (100% - 44px) / 2)', content: '""' },
      },
    },
  },
  MuiSvgIcon: {
    styleOverrides: {
      root: { fontSize: 24 },
      fontSizeSmall: { fontSize: 20 },
      fontSizeInherit: { fontSize: 'inherit' },
    },
  },
  MuiFab: {
    styleOverrides: {
      root: {
        backgroundColor: orange.main,
        color: HXColors.textOnDark,
        boxShadow: 'none',
        '&:hover': {
          backgroundColor: orange[500],
          '@media (hover: none)': { backgroundColor: orange.main },
        },
      },
    },
  },
  MuiPaper: { styleOverrides: { root: { backgroundImage: 'none' } } },
  MuiDialog: { styleOverrides: { paper: { borderRadius: 16 } } },
  MuiDialogActions: { styleOverrides: { root: { padding: '0 16px 16px' } } },
  MuiBackdrop: {
    styleOverrides: {
      root: { backgroundColor: HXColors.veil },
      invisible: { backgroundColor: 'transparent' },
    },
  },
  MuiToggleButton: {
    styleOverrides: {
      root: {
        color: neutral[500],
        backgroundColor: neutral[100],
        borderColor: neutral[200],
        borderRadius: regular,
        '&.Mui-selected, &.Mui-selected:hover': { color: primary.main, backgroundColor: primary[100] },
      },
    },
  },
  MuiSlider: {
    styleOverrides: {
      root: { height: 8, padding: '20px 0' },
      track: { border: 'none' },
      rail: { backgroundColor: neutral[100], opacity: 1 },
      // A white disc, a gap that shows the track, and a ring.
      thumb: {
        width: 20,
        height: 20,
        backgroundColor: '#FFFFFF',
        outline: `3px solid ${primary.main}`,
        outlineOffset: 1.5,
        '&::before': { boxShadow: 'none' },
        '&:hover, &.Mui-active': { boxShadow: 'none' },
        '&.Mui-focusVisible': {
          outline: `3px solid ${primary[800]}`,
          boxShadow: `0 0 0 9px ${primary[100]}`,
        },
      },
      mark: { width: 2, height: 8, borderRadius: 0, backgroundColor: neutral[200], opacity: 1 },
      markActive: { backgroundColor: neutral[200], opacity: 1 },
    },
  },
  MuiChip: {
    styleOverrides: {
      root: {
        ...labelMedium,
        fontWeight: 500,
        color: neutral.main,
        backgroundColor: '#FFFFFF',
        border: `1px solid ${neutral[300]}`,
        borderRadius: 32,
        '&.Mui-disabled': { backgroundColor: neutral[200] },
      },
      filled: { '&.MuiChip-colorPrimary': { backgroundColor: primary.main, color: '#FFFFFF' } },
    },
  },
  MuiMenuItem: { styleOverrides: { root: { ...bodyMedium, minHeight: 44 } } },
  MuiTab: { styleOverrides: { root: { ...titleSmall, fontWeight: 500 } } },
  MuiTabs: {
    // People with colours of their own see no fill but in one of these.
    styleOverrides: { indicator: { '@media (forced-colors: active)': { backgroundColor: 'Highlight' } } },
  },
  MuiTooltip: {
    styleOverrides: { tooltip: { ...labelLarge, backgroundColor: neutral[900], borderRadius: regular } },
  },
}
