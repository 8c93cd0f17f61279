// The looks of the app by name. `variables.ts` makes a CSS variable of each, so that a CSS Module writes
// `var(--hx-color-textPrimary)` for what is `HXColors.textPrimary` here.

/** Palettes. `main` is a palette's own value, which isn't always one of its tones. */
export const HXPalette = {
  primary: {
    main: '#0099BA',
    50: '#EBFFFF',
    100: '#CDFDFF',
    200: '#A1F8FF',
    300: '#60F0FF',
    400: '#18DEF8',
    500: '#00C1DE',
    600: '#0099BA',
    700: '#087996',
    800: '#10627A',
    900: '#125167',
    950: '#053547',
  },
  neutral: {
    main: '#4D4D4D',
    50: '#F2F2F2',
    100: '#E6E6E6',
    200: '#CCCCCC',
    300: '#B3B3B3',
    400: '#999999',
    500: '#808080',
    600: '#666666',
    700: '#4D4D4D',
    800: '#333333',
    900: '#1A1A1A',
    950: '#0D0D0D',
  },
  orange: {
    main: '#F9A61A',
    50: '#FFF9EB',
    100: '#FDECC8',
    200: '#FAD88D',
    300: '#F8BF51',
    400: '#F6A628',
    500: '#F08510',
    600: '#D4610B',
    700: '#B0420D',
    800: '#8F3311',
    900: '#762B11',
    950: '#431305',
  },
  red: {
    main: '#DB3127',
    50: '#FEF3F2',
    100: '#FEE4E2',
    200: '#FECDCA',
    300: '#FBABA6',
    400: '#F77A72',
    500: '#EE4F45',
    600: '#DB3127',
    700: '#BD271E',
    800: '#98231C',
    900: '#7E231E',
    950: '#450D0A',
  },
  teal: {
    main: '#22A18B',
    50: '#F1FCF8',
    100: '#D0F7EC',
    200: '#A2EDDA',
    300: '#6BDDC4',
    400: '#3DC4AA',
    500: '#22A18B',
    600: '#1A8776',
    700: '#196C61',
    800: '#18574F',
    900: '#194842',
    950: '#082B28',
  },
  green: {
    main: '#00B766',
    100: '#CCF1E0',
    200: '#99E2C2',
    300: '#66D4A3',
    400: '#33C585',
    500: '#00B766',
    600: '#009252',
    700: '#006E3D',
    800: '#0D3C27',
    900: '#071E13',
  },
  purple: {
    main: '#8100B4',
    100: '#E6CCF0',
    200: '#CD99E1',
    300: '#B266D2',
    400: '#9A33C3',
    500: '#8100B4',
    600: '#670090',
    700: '#4D006C',
    800: '#340048',
    900: '#1A0024',
  },
  amber: { main: '#F69700' },
} as const

const { primary, neutral, orange, red, teal, green } = HXPalette

/** Colours by what they are for. */
export const HXColors = {
  /** Titles, names, values. */
  textPrimary: neutral[900],
  textSecondary: neutral[700],
  /** Captions and supporting texts. */
  textTertiary: neutral[600],
  /** Leading and trailing icons of list rows. */
  iconTertiary: neutral[500],
  textOnDark: '#FFFFFF',
  overlayPressed: neutral[800],
  textDisabled: neutral[400],
  textHint: neutral[400],
  /** Placeholders, "(Optional)" markers, floating labels. */
  textPlaceholder: neutral[300],
  primary: primary[600],
  warning: orange[500],
  error: red[600],
  accent: teal[600],
  /** Text on `successBackground`. */
  successDark: green[600],
  /** Text on `warningLight`. */
  warningDark: '#945B00',
  info: primary[600],
  /** Hairlines of cards and tables. */
  borderLight: neutral[100],
  /** Dividers, outlines of tiles and check boxes. */
  border: neutral[200],
  borderMuted: '#D9D9D9',
  iconPrimary: neutral[900],
  /** Tiles, wheels, progress tracks. */
  backgroundSecondary: neutral[50],
  /** Cards and surfaces. */
  background: '#FFFFFF',
  inactive: '#E5E5E5',
  warningLight: '#FBE4C1',
  successLight: '#CCF1E0',
  errorLight: '#FCD6D6',
  backgroundLight: '#FBFBFB',
  infoLight: '#CCEBF1',
  iconSecondary: neutral[700],
  /** Over a page below a dialog, sheet or panel. */
  veil: 'rgb(0 0 0 / 54%)',
  /** Veil over media. */
  scrim: '#4D4D4D33',
  /** Every other table row, table headers. */
  backgroundAlternate: '#FAFAFA',
  success: green[500],
  successBackground: green[100],
} as const

export const HXShadows = {
  xs: '0 1px 2px rgb(0 0 0 / 5%)',
  sm: '0 1px 3px rgb(0 0 0 / 10%)',
  md: '0 4px 6px -1px rgb(0 0 0 / 8%), 0 2px 4px -1px rgb(0 0 0 / 6%)',
  lg: '0 10px 15px -3px rgb(0 0 0 / 8%), 0 4px 6px -2px rgb(0 0 0 / 5%)',
  xl: '0 20px 25px -12px rgb(0 0 0 / 10%), 0 10px 10px -5px rgb(0 0 0 / 4%)',
  xxl: '0 25px 50px -12px rgb(0 0 0 / 25%)',
  card: '0 10px 10px 5px rgb(0 0 0 / 4%)',
} as const

export const HXRadius = { regular: '8px', full: '999px' } as const

export const fontFamily = '"Readex Pro Variable", system-ui, sans-serif'

const style = (size: number, lineHeight: number, letterSpacing: number) => ({
  fontFamily,
  fontWeight: 400,
  // In rem, so that texts follow the reader's own text size.
  fontSize: `${size / 16}rem`,
  lineHeight: Number((lineHeight / size).toFixed(4)),
  letterSpacing: `${letterSpacing}px`,
})

/** Text styles: size, line height and letter spacing in pixels. Weights are set where a text is drawn. */
export const HXTextStyles = {
  displayLarge: style(57, 64, -0.25),
  displayMedium: style(45, 52, 0),
  displaySmall: style(36, 44, 0),
  /** Larger than `displaySmall`, on purpose. */
  headlineLarge: style(40, 48, 0),
  headlineMedium: style(28, 36, 0),
  headlineSmall: style(24, 32, 0),
  titleLarge: style(22, 28, 0),
  titleMedium: style(16, 24, 0.1),
  titleSmall: style(14, 20, 0.1),
  bodyLarge: style(16, 24, 0.5),
  bodyMedium: style(14, 20, 0.25),
  bodySmall: style(12, 16, 0.4),
  labelLarge: style(14, 20, 0.1),
  labelMedium: { ...style(12, 16, 0.5), wordSpacing: '0.5px' },
  labelSmall: style(11, 16, 0.5),
} as const

export type HXTextStyle = keyof typeof HXTextStyles

/** Section colours of campaign recaps and of pie charts of favourite workouts, in this order. */
export const recapSectionColors = ['#0099BA', '#00ABA5', '#43B672', '#9FB638', '#F6A628'] as const
