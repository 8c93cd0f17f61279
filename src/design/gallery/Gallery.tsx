import { type ComponentType, useSyncExternalStore } from 'react'
import styles from './Gallery.module.css'

/** What a `*.gallery.tsx` file exports: its default export draws the part in its variants and states. */
interface Page {
  readonly default: ComponentType
}

const pages = Object.entries(
  import.meta.glob<Page>(['../**/*.gallery.tsx', '../../features/**/*.gallery.tsx'], { eager: true }),
)
  .map(([path, page]) => ({ name: path.replace(/^.*\/|\.gallery\.tsx$/g, ''), Content: page.default }))
  .sort((one, other) => one.name.localeCompare(other.name))

function watchAddress(watcher: () => void) {
  window.addEventListener('hashchange', watcher)
  return () => window.removeEventListener('hashchange', watcher)
}

/** Every part of the design system, one page each: `design.html#Buttons`. */
export function Gallery() {
  const chosen = useSyncExternalStore(watchAddress, () => decodeURIComponent(window.location.hash.slice(1)))
  const shown = pages.find(({ name }) => name === chosen) ?? pages[0]
  return (
    <div className={styles.gallery}>
      <nav aria-label="Parts" className={styles.names}>
        {pages.map(({ name }) => (
          <a key={name} href={`design.html#${name}`} aria-current={name === shown?.name ? 'page' : undefined}>
            {name}
          </a>
        ))}
      </nav>
      <main className={styles.page}>
        <h1 className={styles.title}>{shown?.name}</h1>
        {shown && <shown.Content key={shown.name} />}
      </main>
    </div>
  )
}
