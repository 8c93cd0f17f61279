import { HXPalette } from '../theme/tokens'

/** The colour behind a name's initials, by its first letter. */
const letterColors: Readonly<Record<string, string>> = {
  a: '#0000B4',
  b: '#AF0D66',
  c: '#92F846',
  d: '#FFC82F',
  e: '#FF7600',
  f: '#009A25',
  g: '#AFC84A',
  h: '#646464',
  i: '#CA3E5E',
  j: '#371370',
  k: '#FFC8AF',
  K: '#FFC896',
  l: '#14C800',
  m: '#CD913F',
  n: '#0C4B64',
  o: '#FF0000',
  p: '#AF9B32',
  q: '#000000',
  r: '#254619',
  s: '#792187',
  t: '#538CD0',
  u: '#009A25',
  v: '#538CD0',
  w: '#FF98D5',
  x: '#00004A',
  y: '#AFC84A',
  z: '#3F190C',
}
const otherColor = '#538CD0'

/** What stands in for a picture: the initials of a name's first two words, and the colour behind them. */
export function initialsOf(name: string): { readonly initials: string; readonly color: string } {
  if (!name) return { initials: '', color: HXPalette.neutral[100] }
  const [first = '', second = ''] = name
    .trim()
    .split(' ')
    .map((word) => [...word][0] ?? '')
  const color = letterColors[first] ?? letterColors[first.toLowerCase()] ?? otherColor
  return { initials: (first + second).toUpperCase(), color }
}
