import { use, useEffect, useEffectEvent } from 'react'
import { PageContext } from './pageContext'
import type { OpenPage } from './stack'

interface LayerOptions {
  /** For a place that somebody went to, such as a tab, with nothing over the page that Escape could close. */
  readonly ignoresEscape?: boolean | undefined
}

/** Something that lies over a page and that "back" closes first: a dialog, a sheet, a menu. */
export interface Layer extends LayerOptions {
  readonly close: () => void
  /** The page that it belongs to; what is drawn outside of the pages belongs to the top one. */
  readonly page: OpenPage | undefined
}

const layers: Layer[] = []
const watchers = new Set<() => void>()

/** The open layers, the top one last. */
export const openLayers = (): readonly Layer[] => layers

/** Calls `watcher` whenever a layer has opened or closed, until the returned function is called. */
export function watchLayers(watcher: () => void): () => void {
  watchers.add(watcher)
  return () => void watchers.delete(watcher)
}

function addLayer(layer: Layer): () => void {
  layers.push(layer)
  for (const tell of watchers) tell()
  return () => {
    layers.splice(layers.indexOf(layer), 1)
    for (const tell of watchers) tell()
  }
}

/**
 * Registers a dialog, sheet or menu for as long as it is open, so that the browser's and the phone's back button
 * and Escape close it before the page below. `close` may decline: a layer that stays open keeps its place.
 */
export function useLayer(open: boolean, close: () => void, { ignoresEscape }: LayerOptions = {}): void {
  const page = use(PageContext)
  const closeNow = useEffectEvent(close)
  useEffect(() => {
    if (open) return addLayer({ close: () => closeNow(), page, ignoresEscape })
  }, [open, page, ignoresEscape])
}
