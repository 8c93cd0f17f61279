import styles from './AboutSection.module.css'

interface AboutSectionProps {
  text: string
  /** About the team in place of a person: cut after some lines. */
  isTeam?: boolean
}

/** What somebody or a team says about themselves. */
export function AboutSection({ text, isTeam }: AboutSectionProps) {
  return (
    <section className={isTeam ? styles.team : styles.person}>
      <h2 className={styles.title}>{isTeam ? 'About Team' : 'About Me'}</h2>
      <p className={styles.text}>{text}</p>
    </section>
  )
}
