import { join } from 'node:path'
import type { Plugin } from 'vite'

/**
 * Draws Material UI's icons with the app's own `SvgIcon`: pages have dozens of them, and Material UI works out styles for
 * each one while somebody waits or scrolls.
 */
export function lightIcons(): Plugin {
  let isFound = false
  return {
    name: 'light-icons',
    enforce: 'pre',
    resolveId(source, importer = '') {
      const isIcon = !importer.includes('/node_modules/') || importer.includes('/@mui/icons-material/')
      if (source !== '@mui/material/SvgIcon' || !isIcon) return undefined
      isFound = true
      return join(import.meta.dirname, '../../src/design/light/SvgIcon.tsx')
    },
    generateBundle() {
      const isApp = this.environment.name === 'client'
      if (isApp && !isFound) throw new Error('The build finds no icons of Material UI any more')
    },
  }
}
