import { createRoot } from 'react-dom/client'
import { DesignRoot } from '../DesignRoot'
import { Gallery } from './Gallery'

const root = document.getElementById('root')
if (root) {
  createRoot(root).render(
    <DesignRoot>
      <Gallery />
    </DesignRoot>,
  )
}
