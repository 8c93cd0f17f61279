import type { ReactNode } from 'react'
import { useAppServices } from '../../../store/hooks'
import styles from './ConsentLine.module.css'

/** What somebody agrees to by signing up, and where to read it. */
export function ConsentLine() {
  const { settings } = useAppServices()
  return (
    <p className={styles.line}>
      By signing up you are agreeing to our <OutsideLink to={settings.terms}>Terms of Service</OutsideLink>.
      View our <OutsideLink to={settings.privacy}>Privacy Policy</OutsideLink>.
    </p>
  )
}

const OutsideLink = ({ to, children }: { to: string; children: ReactNode }) => (
  <a className={styles.link} href={to} target="_blank" rel="noreferrer">
    {children}
  </a>
)
