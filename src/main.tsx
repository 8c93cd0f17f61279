import { createRoot } from 'react-dom/client'
import { start } from './app/start'

const root = document.getElementById('root')

async function main() {
  const app = await start()
  if (root) createRoot(root).render(app)
}

// Not awaited here: what `start` loads may need this file, which would then wait for itself.
void main()
