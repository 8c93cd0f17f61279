/*
 * Counts how many efforts equal each whole rating from 1 to 10 and hands the counts to a bar
 * chart, with headroom above the highest bar.
 */
import { HXBarChart } from '../../../design/views/HXBarChart'

const ratings = Array.from({ length: 10 }, (_, index) => index + 1)

/** How hard a workout felt to the team: how many gave it each rating from 1 to 10. */
export function EffortBarChart({ efforts }: { efforts: readonly number[] }) {
  // An effort outside 1 to 10, or a fraction such as 7.5, matches no rating and is left out.
  const counts = ratings.map((rating) => efforts.filter((effort) => effort === rating).length)
  const highest = Math.max(...counts)
  // Four athletes at most give an axis up to 5 in steps of 1. Without the fallback to 5, an empty
  // chart would have a height and a step of 0.
  const maxY = highest === 0 ? 5 : 1.25 * highest
  return (
    <HXBarChart
      bars={ratings.map((rating, index) => {
        const value = counts[index] ?? 0
        return { label: String(rating), value, tooltip: value > 0 ? String(value) : undefined }
      })}
      maxY={maxY}
      interval={Math.ceil(maxY / 5)}
      bottomAxisName="Effort Rating (out of 10)"
      leftAxisName="# of Athletes"
      overlay={highest === 0 && 'No effort data available'}
    />
  )
}
