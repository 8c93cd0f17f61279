// Durations are seconds, with fractions where a stopwatch has them.

/** 45min; 1hr 5min; 2hr. Rounded to the minute; just under an hour stays 60min. */
export function hoursMinutes(seconds: number): string {
  const minutes = Math.round(Math.trunc(seconds) / 60)
  if (seconds < 3600) return `${minutes}min`
  const hours = Math.floor(minutes / 60)
  return minutes % 60 === 0 ? `${hours}hr` : `${hours}hr ${minutes % 60}min`
}

/** 0; 45 min; 1.5 hr; 11 hr */
export function hourMinutesDecimal(seconds: number): string {
  const minutes = Math.trunc(seconds / 60)
  const hours = Math.trunc(minutes / 60)
  if (minutes === 0) return '0'
  if (hours === 0) return `${minutes} min`
  return minutes % 60 < 6 || hours > 10 ? `${hours} hr` : `${(minutes / 60).toFixed(1)} hr`
}

/** 1d 2h 5m; 3h; 45s. Nothing at all is 0, or - where a dash reads better. */
export function singleDigitTime(duration: number, dashForZero = false): string {
  const seconds = Math.trunc(duration)
  const minutes = Math.trunc(seconds / 60)
  const hours = Math.trunc(minutes / 60)
  const parts = [
    [Math.trunc(hours / 24), 'd'],
    [hours % 24, 'h'],
    [minutes % 60, 'm'],
    [minutes === 0 ? seconds : 0, 's'],
  ] as const
  const text = parts.flatMap(([count, unit]) => (count >= 1 ? `${count}${unit}` : [])).join(' ')
  return text || (dashForZero ? '-' : '0')
}

/** 1h 5m; 2m 5s; 59s */
export function formattedTime(duration: number): string {
  const seconds = Math.trunc(duration)
  const hours = Math.trunc(seconds / 3600)
  const minutes = Math.trunc((seconds % 3600) / 60)
  if (hours > 0) return minutes === 0 ? `${hours}h` : `${hours}h ${minutes}m`
  if (minutes < 1) return `${seconds % 60}s`
  return seconds % 60 === 0 ? `${minutes}m` : `${minutes}m ${seconds % 60}s`
}

const twoDigits = (value: number) => String(value).padStart(2, '0')

/** Stopwatch text: 1:05.5; 12:05; 1:02:05; from ten hours on without a fraction. */
export function secondsToTime(duration: number): string {
  const milliseconds = Math.round(duration * 1000)
  const total = Math.floor(milliseconds / 1000)
  const hours = Math.floor(total / 3600)
  const minutes = Math.floor(total / 60) % 60
  const seconds = twoDigits(total % 60)
  const fraction = milliseconds % 1000
  const tenths = fraction > 0 && hours < 10 ? `.${Math.floor(fraction / 100)}` : ''
  return `${hours > 0 ? `${hours}:${twoDigits(minutes)}` : minutes}:${seconds}${tenths}`
}

/**
 * Reads stopwatch text: 1:05.5 is 65.5 seconds, :30 is 30. Empty text and more than three parts are 0;
 * a part that is not a number makes the result `NaN`.
 */
export function timeToSeconds(text: string): number {
  const parts = text.split(':')
  return parts.length > 3 ? 0 : parts.reduce((total, part) => total * 60 + Number(part), 0)
}
