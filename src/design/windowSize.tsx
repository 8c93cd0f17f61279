import {
  createContext,
  type HTMLAttributes,
  use,
  useEffect,
  useRef,
  useState,
  useSyncExternalStore,
} from 'react'

const sizes = ['compact', 'medium', 'expanded', 'large', 'extraLarge'] as const

/** How much room there is, in five classes; pages and parts arrange themselves by it. */
export interface WindowSize {
  readonly name: (typeof sizes)[number]
  readonly isBiggerThanCompact: boolean
  readonly isBiggerThanMedium: boolean
  readonly isBiggerThanExpanded: boolean
  readonly isSmallerThanExpanded: boolean
  /** In pixels; undefined where a page may be as wide as the window. */
  readonly maxPageWidth: number | undefined
}

function classOf(name: WindowSize['name']): WindowSize {
  const rank = sizes.indexOf(name)
  return {
    name,
    isBiggerThanCompact: rank > 0,
    isBiggerThanMedium: rank > 1,
    isBiggerThanExpanded: rank > 2,
    isSmallerThanExpanded: rank < 2,
    maxPageWidth: rank > 2 ? 1440 : undefined,
  }
}

export const WindowSize = {
  compact: classOf('compact'),
  medium: classOf('medium'),
  expanded: classOf('expanded'),
  large: classOf('large'),
  extraLarge: classOf('extraLarge'),
} as const

/** The class of a width in pixels. */
export function windowSizeOf(width: number): WindowSize {
  if (width < 600) return WindowSize.compact
  if (width < 840) return WindowSize.medium
  if (width < 1200) return WindowSize.expanded
  if (width < 1600) return WindowSize.large
  if (width >= 1600) return WindowSize.extraLarge
  throw new Error(`Unsupported size: ${width}`)
}

function watchWindow(watcher: () => void) {
  window.addEventListener('resize', watcher)
  return () => window.removeEventListener('resize', watcher)
}

const MeasuredSize = createContext<WindowSize | undefined>(undefined)

/** The class of the nearest `MeasuredBox`, or else of the window. Draws again only when the class changes. */
export function useWindowSize(): WindowSize {
  const ofWindow = useSyncExternalStore(watchWindow, () => windowSizeOf(window.innerWidth))
  return use(MeasuredSize) ?? ofWindow
}

/** A `div` whose content arranges itself by the box's own width, for panels narrower than the window. */
export function MeasuredBox(props: HTMLAttributes<HTMLDivElement>) {
  const box = useRef<HTMLDivElement>(null)
  const [size, setSize] = useState<WindowSize>()
  useEffect(() => {
    if (!box.current) return
    const observer = new ResizeObserver(([entry]) => {
      if (entry) setSize(windowSizeOf(entry.contentRect.width))
    })
    observer.observe(box.current)
    return () => observer.disconnect()
  }, [])
  return (
    <MeasuredSize value={size}>
      <div ref={box} {...props} />
    </MeasuredSize>
  )
}
