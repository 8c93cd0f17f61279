import { lazy } from './lazy'

// The first use of `Intl` takes a phone a twentieth of a second, so nothing that a start shows needs it.
const compactFormat = lazy(
  () => new Intl.NumberFormat('en-US', { notation: 'compact', maximumFractionDigits: 1 }),
)

/** 999; 1.2K; 2.5M */
export const compact = (value: number): string => compactFormat.format(value)
export const compactRounded = (value: number): string => compact(Math.round(value))

/** 12,345.6: thousands grouped, with at most so many decimals and none that are zero. */
export function formatGrouped(value: number, decimals: 0 | 1 | 2 = 0): string {
  const unit = 10 ** decimals
  const rounded = Math.round(withoutNoise(Math.abs(value) * unit)) / unit
  const [whole = '', ...fraction] = String(rounded).split('.')
  const grouped = [whole.replace(/\B(?=(\d{3})+$)/g, ','), ...fraction].join('.')
  return value < 0 && rounded > 0 ? `-${grouped}` : grouped
}

/** 999.5; 1.2k; 2.55M */
export function formatThousandMillion(value: number): string {
  if (value < 1000) return formatGrouped(value, 1)
  if (value < 1_000_000) return `${formatGrouped(value / 1000, 1)}k`
  return `${formatGrouped(value / 1_000_000, 2)}M`
}

/** 1st, 2nd, 3rd, 4th, 11th, 112th */
export function ordinal(value: number): string {
  const lastTwo = Math.abs(value) % 100
  const isTeen = lastTwo >= 11 && lastTwo <= 13
  return `${value}${(!isTeen && ['', 'st', 'nd', 'rd'][lastTwo % 10]) || 'th'}`
}

/** Takes off what binary fractions add, so that 1.1 × 200 isn't rounded up to 221. */
export const withoutNoise = (value: number): number => Math.round(value * 1e6) / 1e6
