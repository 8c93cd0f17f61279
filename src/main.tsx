import { createRoot } from 'react-dom/client'
import { removePicture } from './app/picture'
import { start } from './app/start'
import { untilFirstPictureIsDrawn } from './lib/firstPicture'

const root = document.getElementById('root')

async function main() {
  try {
    const app = await start()
    if (root) createRoot(root).render(app)
    await untilFirstPictureIsDrawn()
  } finally {
    await removePicture()
  }
}

// Not awaited here: what `start` loads may need this file, which would then wait for itself.
void main()
