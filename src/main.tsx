import { createRoot } from 'react-dom/client'
import { start } from './app/start'

const root = document.getElementById('root')
// Not awaited here: what `start` loads may need this file, which would then wait for itself.
if (root) void start().then((app) => createRoot(root).render(app))
