import type { ReactNode } from 'react'
import styles from './Sample.module.css'

/** A named row of variants on a gallery page. `width` holds what would otherwise fill the page. */
export function Sample({ name, width, children }: { name: string; width?: number; children: ReactNode }) {
  return (
    <section className={styles.sample}>
      <h2 className={styles.name}>{name}</h2>
      <div className={styles.variants} style={{ maxWidth: width }}>
        {children}
      </div>
    </section>
  )
}
