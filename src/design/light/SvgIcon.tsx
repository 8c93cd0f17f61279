import type { ReactNode, SVGProps } from 'react'

interface SvgIconProps extends SVGProps<SVGSVGElement> {
  fontSize?: 'small' | 'medium' | 'inherit'
  /** What it says to screen readers; without it they pass it over. */
  titleAccess?: string
}

/** An icon by its paths. Material UI looks for the name among a button's children. */
export const createSvgIcon = (paths: ReactNode, displayName: string) =>
  Object.assign(
    ({ fontSize = 'medium', titleAccess, className = '', ...others }: SvgIconProps) => (
      <svg
        className={`MuiSvgIcon-root ${fontSize} ${className}`}
        viewBox="0 0 24 24"
        aria-hidden={titleAccess ? undefined : true}
        aria-label={titleAccess}
        role={titleAccess && 'img'}
        {...others}
      >
        {paths}
      </svg>
    ),
    { displayName, muiName: 'SvgIcon' },
  )
