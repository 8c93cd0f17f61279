import { createContext } from 'react'
import type { OpenPage } from './stack'

/** The page that something is drawn in; nothing outside of the pages. */
export const PageContext = createContext<OpenPage | undefined>(undefined)
