import { createSvgIcon } from '@mui/material/SvgIcon'

/** Somebody on a rowing machine; the icon set only knows boats. */
export default createSvgIcon(
  <>
    <circle cx="14.5" cy="4.5" r="2.2" />
    <path
      fill="none"
      stroke="currentColor"
      strokeWidth="2"
      strokeLinecap="round"
      strokeLinejoin="round"
      d="M5 12.5a3 3 0 1 0 .01 0M2 20.5h20M16.5 17l-1.5-7-7 2.5M16.5 17l-4.5-2-2.5 4"
    />
  </>,
  'RowingMachine',
)
