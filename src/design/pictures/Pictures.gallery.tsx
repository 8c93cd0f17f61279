/*
 * Shows each SVG of this folder under its file name, on the primary colour where the path contains
 * "White".
 */
import { Sample } from '../gallery/Sample'

const pictures = import.meta.glob<string>('./*.svg', { eager: true, import: 'default', query: '?url' })

export default function Pictures() {
  return Object.entries(pictures).map(([path, address]) => (
    <Sample key={path} name={path.slice(2)}>
      <img src={address} alt="" style={/White/.test(path) ? { background: 'var(--hx-color-primary)' } : {}} />
    </Sample>
  ))
}
