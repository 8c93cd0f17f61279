/*
 * Checks the flight of random particles at set times, without a canvas or a clock.
 */
import { expect, test } from 'vitest'
import { createParticle, particleAt } from './confetti'

const burst = (maxPower: number) =>
  Array.from({ length: 200 }, (_, index) => createParticle(index, { maxPower, angleFrom: 0.26, angleTo: -1 }))

test('a burst flies to its side, rises and falls by the time that has passed', () => {
  for (const particle of burst(20)) {
    // Delays begin at 300 milliseconds, so none has started by 299.
    expect(particleAt(particle, 299)).toBeUndefined()
    const [soon, late] = [particleAt(particle, 1000), particleAt(particle, 5000)]
    expect(soon?.x).toBeGreaterThan(0)
    expect(late?.x).toBeGreaterThan(soon?.x ?? 0)
    expect(late?.y).toBeGreaterThan(soon?.y ?? 0)
  }
  // Speeds lie between 5 and -20, so about four in five, 160 of 200, go left; 100 leaves room for
  // chance.
  const left = burst(-20).filter((particle) => (particleAt(particle, 1000)?.x ?? 0) < 0)
  expect(left.length).toBeGreaterThan(100)
})
