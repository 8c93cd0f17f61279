/*
 * Shows each export of the icons module as a swatch, captioned without a trailing "Icon":
 * `AddIcon` reads "Add".
 */
import { Sample } from './gallery/Sample'
import * as icons from './icons'
import styles from './theme/Theme.gallery.module.css'

export default function Icons() {
  return (
    <Sample name="By what they mean">
      {Object.entries(icons).map(([name, Icon]) => (
        <div key={name} className={styles.swatch}>
          <Icon />
          <br />
          {name.replace(/Icon$/, '')}
        </div>
      ))}
    </Sample>
  )
}
