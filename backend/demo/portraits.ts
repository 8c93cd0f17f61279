import type { HttpHandler } from '../http'

const backgrounds = ['#cdfdff', '#fdecc8', '#d0f7ec', '#fee4e2', '#e6ccf0', '#ccf1e0']
const skins = ['#f2d0b1', '#e0ac85', '#c68a5f', '#9a6240', '#6e432a']
const hairs = ['#2b1d14', '#5b3a21', '#a8692e', '#d9b166', '#3d2a1e', '#1a1a1a']
const grey = '#8c8c8c'
const shirts = ['#0099ba', '#f9a61a', '#1a8776', '#db3127', '#10627a', '#8100b4']

const pick = (choices: readonly string[], seed: number) => choices[seed % choices.length]

/** A face made of a few shapes, always the same one for the same number. */
function portrait(seed: number, isGrey: boolean): string {
  const skin = pick(skins, seed * 7 + 3)
  const hair = isGrey ? grey : pick(hairs, seed * 5 + 1)
  const long = seed % 2 === 0
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 96 96" width="192" height="192">
<rect width="96" height="96" fill="${pick(backgrounds, seed)}"/>
${long ? `<path d="M24 44a24 24 0 0 1 48 0v26H24z" fill="${hair}"/>` : ''}
<path d="M14 96c0-19 15-27 34-27s34 8 34 27z" fill="${pick(shirts, seed * 3)}"/>
<path d="M40 58h16v13a8 8 0 0 1-16 0z" fill="${skin}"/>
<ellipse cx="48" cy="44" rx="17" ry="20" fill="${skin}"/>
<path d="M30 42c0-16 8-22 18-22s18 6 18 22c-4-9-10-12-${long ? 22 : 16}-12s-12 4-14 12z" fill="${hair}"/>
<g fill="#1a1a1a"><circle cx="41.500" cy="45" r="1.800"/><circle cx="54.500" cy="45" r="1.800"/></g>
<path d="M42 54q6 5 12 0" fill="none" stroke="#1a1a1a" stroke-width="1.800" stroke-linecap="round"/>
</svg>`
}

export const portraitPath = (seed: number, isGrey = false) =>
  `/demo/portraits/${seed}${isGrey ? '-grey' : ''}.svg`

/** The pictures of the demo team's people. */
export const portraits: HttpHandler = (_, response, url) => {
  const [, seed, grey] = /^\/demo\/portraits\/(\d{1,4})(-grey)?\.svg$/.exec(url.pathname) ?? []
  if (!seed) return false
  response.writeHead(200, { 'content-type': 'image/svg+xml', 'cache-control': 'public, max-age=86400' })
  response.end(portrait(Number(seed), Boolean(grey)))
  return true
}
