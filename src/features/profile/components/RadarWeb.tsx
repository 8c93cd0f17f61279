import type { PointerEvent, ReactNode } from 'react'
import { onAxis, type Point } from '../radar'
import styles from './RadarWeb.module.css'

interface RadarWebProps {
  titles: readonly string[]
  /** How far outside the web they stand, as a part of its radius. */
  titleOffset: number
  /** For screen readers. */
  label: string
  /** The shapes on the web. */
  children?: ReactNode
  /** Follows the finger or the mouse, in the places of what is drawn; nothing once it has gone. */
  onPoint?: ((point: Point | undefined) => void) | undefined
}

export const webRadius = 104
const rings = [1 / 3, 2 / 3, 1]

/** The points of an SVG polygon. */
export const outline = (points: readonly Point[]): string => points.map(({ x, y }) => `${x},${y}`).join(' ')

/** The axes of a radar chart, joined by rings. */
export function RadarWeb({ titles, titleOffset, label, children, onPoint }: RadarWebProps) {
  const place = (distance: number) => titles.map((_, index) => onAxis(index, titles.length, distance))
  function follow({ currentTarget, clientX, clientY }: PointerEvent<SVGSVGElement>) {
    const toDrawn = currentTarget.getScreenCTM()?.inverse()
    if (toDrawn) onPoint?.(new DOMPoint(clientX, clientY).matrixTransform(toDrawn))
  }
  const leave = () => onPoint?.(undefined)
  return (
    <svg
      className={styles.web}
      viewBox="-168 -136 336 272"
      role="img"
      aria-label={label}
      onPointerDown={follow}
      onPointerMove={follow}
      onPointerLeave={leave}
      onPointerCancel={leave}
    >
      {rings.map((ring) => (
        <polygon
          key={ring}
          className={ring === 1 ? styles.edge : styles.ring}
          points={outline(place(ring * webRadius))}
        />
      ))}
      {place(webRadius).map(({ x, y }, index) => (
        <line key={titles[index]} className={styles.edge} x2={x} y2={y} />
      ))}
      {children}
      {place((1 + titleOffset) * webRadius).map(({ x, y }, index) => (
        <text
          key={titles[index]}
          x={x}
          y={y}
          textAnchor={Math.abs(x) < 1 ? 'middle' : x > 0 ? 'start' : 'end'}
        >
          {titles[index]}
        </text>
      ))}
    </svg>
  )
}
