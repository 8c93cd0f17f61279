/*
 * Turns what is stored about a member into the short texts of their profile. Whatever is missing
 * or zero becomes a dash, and a rate is shown once something was assigned. The current time is
 * handed in, so the results can be tested for a given day.
 */
import { type CalendarDate, toCalendarDate } from '../../lib/dates'
import { withoutNoise } from '../../lib/numbers'
import { heightText, type User, type UserAccountability } from '../users/user'

/** In whole years. */
export function calculateAge(dateOfBirth: CalendarDate, at: number): number {
  // Both are texts like 2000-06-15, so month and day can be compared as text. On 2024-06-14 the
  // years differ by 24, but "06-14" comes before "06-15", which leaves 23.
  const [today, born] = [toCalendarDate(at), dateOfBirth]
  const years = Number(today.slice(0, 4)) - Number(born.slice(0, 4))
  return today.slice(5) < born.slice(5) ? years - 1 : years
}

/** 5’10”; 180lbs; 23 */
export const measurementsOf = ({ height, weight, dateOfBirth }: Partial<User>, at: number) => ({
  height: heightText(height),
  weight: weight ? `${weight}lbs` : '-',
  age: dateOfBirth ? String(calculateAge(dateOfBirth, at)) : '-',
})

const percent = (rate: number) => `${Math.round(withoutNoise(100 * rate))}%`

/** How often somebody came, and did the training that was planned: 75% */
export const accountabilityOf = (accountability: UserAccountability | undefined) => ({
  attendanceRate: accountability?.eventsAssigned ? percent(accountability.attendanceRate) : '-',
  workoutCompletionRate: accountability?.workoutsAssigned
    ? percent(accountability.workoutCompletionRate)
    : '-',
})
