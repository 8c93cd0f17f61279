interface Light {
  readonly sky: readonly [string, string]
  readonly water: string
  readonly hills: string
  readonly sun: number
}

/** The river at the hours at which the team is on it. */
const lights = {
  dawn: { sky: ['#f7b27a', '#fbe3c2'], water: '#7fa3b5', hills: '#5d6f7f', sun: 128 },
  morning: { sky: ['#8fd0ea', '#e6f6fb'], water: '#3d8fae', hills: '#4d8465', sun: 60 },
  dusk: { sky: ['#6b5b95', '#f08a7a'], water: '#4b5a86', hills: '#3a3f5c', sun: 140 },
} as const satisfies Record<string, Light>

/** A crewed boat on the river, drawn as an address that needs no file. */
export function scene(light: keyof typeof lights, rowers: 1 | 2 | 4 | 8): string {
  const { sky, water, hills, sun } = lights[light]
  const length = 40 + rowers * 38
  const left = (480 - length) / 2
  const crew = Array.from({ length: rowers }, (_, seat) => {
    const x = left + 38 + seat * 38
    const oar = seat % 2 === 0 ? `M${x} 206l-34 40` : `M${x} 206l-30 -14`
    return `<path d="${oar}" stroke="#f4efe6" stroke-width="3"/>
<path d="M${x - 7} 212l4 -26h9l5 26z" fill="#0099ba"/><circle cx="${x + 3}" cy="178" r="7" fill="#9a6240"/>`
  })
  const waves = Array.from(
    { length: 9 },
    (_, row) => `M${(row * 67) % 400} ${232 + row * 13}h${40 + ((row * 29) % 60)}`,
  )
  const drawing = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 480 360" width="960" height="720">
<linearGradient id="s" x2="0" y2="1"><stop stop-color="${sky[0]}"/><stop offset="1" stop-color="${sky[1]}"/></linearGradient>
<rect width="480" height="180" fill="url(#s)"/><circle cx="350" cy="${sun}" r="26" fill="#fff3c9"/>
<path d="M0 170q70-60 150-22t140-12 190 20v34H0z" fill="${hills}"/><rect y="176" width="480" height="184" fill="${water}"/>
<path d="${waves.join('')}" stroke="#fff" stroke-opacity=".35" stroke-width="3" stroke-linecap="round"/>
<path d="M${left} 208h${length}q-14 12-40 12H${left + 40}q-26 0-40-12z" fill="#f9a61a"/>${crew.join('')}</svg>`
  return addressOf(drawing)
}

/** A running track seen from above. */
export const track = (): string => {
  const lane = (inset: number, look: string) =>
    `<rect x="${14 + inset}" y="${32 + inset}" width="${92 - 2 * inset}" height="${56 - 2 * inset}" rx="${28 - inset}" ${look}/>`
  return addressOf(`<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 120 120" width="120" height="120">
<path fill="#fdecc8" d="M0 0h120v120H0z"/>${lane(0, 'fill="#db6a3f"')}
${[4, 8, 12].map((inset) => lane(inset, 'fill="none" stroke="#fff" stroke-width="1.5"')).join('')}
${lane(16, 'fill="#1a8776"')}</svg>`)
}

const addressOf = (drawing: string) =>
  `data:image/svg+xml,${encodeURIComponent(drawing.replaceAll('\n', ''))}`
