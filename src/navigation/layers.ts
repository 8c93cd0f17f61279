import { useEffect, useEffectEvent } from 'react'

/** Something that lies over a page and that "back" closes first: a dialog, a sheet, a menu. */
export interface Layer {
  readonly close: () => void
}

const layers: Layer[] = []
const watchers = new Set<() => void>()

/** The open layers, the top one last. */
export const openLayers = (): readonly Layer[] => layers

/** Calls `watcher` whenever a layer has opened or closed; the answer ends it. */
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
export function useLayer(open: boolean, close: () => void): void {
  const closeNow = useEffectEvent(close)
  useEffect(() => {
    if (open) return addLayer({ close: () => closeNow() })
  }, [open])
}
