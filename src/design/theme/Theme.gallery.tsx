import { Sample } from '../gallery/Sample'
import styles from './Theme.gallery.module.css'
import text from './text.module.css'
import { HXColors, HXPalette, HXShadows, HXTextStyles } from './tokens'

const swatch = (name: string, color: string) => (
  <div key={name} className={styles.swatch}>
    <div className={styles.color} style={{ background: color }} />
    {name}
  </div>
)

export default function Theme() {
  return (
    <>
      <Sample name="Text styles">
        <div>
          {Object.keys(HXTextStyles).map((name) => (
            <p key={name} className={text[name]}>
              {name}
            </p>
          ))}
        </div>
      </Sample>
      <Sample name="Colours by what they are for">
        {Object.entries(HXColors).map(([name, color]) => swatch(name, color))}
      </Sample>
      {Object.entries(HXPalette).map(([palette, tones]) => (
        <Sample key={palette} name={palette}>
          {Object.entries(tones).map(([tone, color]) => swatch(tone, color))}
        </Sample>
      ))}
      <Sample name="Shadows">
        {Object.entries(HXShadows).map(([name, shadow]) => (
          <div key={name} className={styles.shadow} style={{ boxShadow: shadow }}>
            {name}
          </div>
        ))}
      </Sample>
    </>
  )
}
