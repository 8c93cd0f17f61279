import { HXColors, HXPalette } from '../theme/tokens'

const colors = [HXPalette.primary.main, HXPalette.orange.main, HXColors.success, HXPalette.primary.main]
const count = 500
const startDelay = 500
/** In milliseconds, from the first particle's start on. */
const duration = 5000
/** Speeds are in pixels per step, and a second has 60 steps on every screen. */
const step = 1000 / 60
const drag = 0.98
const gravity = 0.08

export interface ConfettiAim {
  /** The highest speed at the start. A negative one sprays to the other side. */
  readonly maxPower: number
  /** In radians: 0 is to the right, more is upwards. */
  readonly angleFrom: number
  readonly angleTo: number
}

interface ConfettiParticle {
  readonly color: string
  readonly size: number
  readonly isCircle: boolean
  /** When it starts, in milliseconds. */
  readonly delay: number
  readonly velocityX: number
  /** Downwards. */
  readonly velocityY: number
  /** In degrees, at the start and more with every step. */
  readonly rotation: number
  readonly spin: number
}

const between = (from: number, to: number) => from + Math.random() * (to - from)

export function createParticle(
  index: number,
  { maxPower, angleFrom, angleTo }: ConfettiAim,
): ConfettiParticle {
  const angle = between(angleFrom, angleTo)
  const power = between(5, maxPower)
  return {
    color: colors[index % colors.length] ?? HXColors.primary,
    size: between(5, 10),
    isCircle: Math.random() < 0.5,
    delay: between(300, 900),
    velocityX: Math.cos(angle) * power,
    velocityY: -Math.sin(angle) * power,
    rotation: between(0, 360),
    spin: between(0, 3),
  }
}

/** Where a particle is at a time, from the place where it started; nothing before it starts. */
export function particleAt({ delay, velocityX, velocityY, rotation, spin }: ConfettiParticle, time: number) {
  const steps = (time - delay) / step
  if (steps < 0) return
  return {
    x: (velocityX * (1 - drag ** steps)) / (1 - drag),
    y: velocityY * steps + (gravity * steps * (steps - 1)) / 2,
    rotation: rotation + spin * steps,
  }
}

/** Draws a burst that starts at a place of the window. Returns what ends it early, without `onComplete`. */
export function playConfetti(
  canvas: HTMLCanvasElement,
  aim: ConfettiAim,
  startOf: () => { readonly x: number; readonly y: number },
  onComplete: () => void,
): () => void {
  const particles = Array.from({ length: count }, (_, index) => createParticle(index, aim))
  const pen = canvas.getContext('2d')
  const begin = performance.now() + startDelay
  let frame = requestAnimationFrame(draw)

  function draw() {
    const time = performance.now() - begin
    if (!pen || time >= duration) {
      onComplete()
      return
    }
    const scale = window.devicePixelRatio
    // A new size also wipes the canvas.
    canvas.width = window.innerWidth * scale
    canvas.height = window.innerHeight * scale
    const start = startOf()
    for (const particle of particles) {
      const at = particleAt(particle, time)
      if (!at) continue
      const { size, color, isCircle } = particle
      pen.setTransform(scale, 0, 0, scale, (start.x + at.x) * scale, (start.y + at.y) * scale)
      pen.rotate((at.rotation * Math.PI) / 180)
      pen.fillStyle = color
      pen.beginPath()
      if (isCircle) pen.arc(0, 0, size / 2, 0, 2 * Math.PI)
      else pen.rect(-size / 2, -size / 2, size, size)
      pen.fill()
    }
    frame = requestAnimationFrame(draw)
  }

  return () => cancelAnimationFrame(frame)
}
