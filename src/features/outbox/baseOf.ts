import { isSame } from './storeOnce'

/**
 * The record that a change is compared with, for only what differs is sent: the one with which its form began. But of
 * earlier tries whose answers were lost, any may be stored. So where one of them says something else than is wanted now,
 * this record does, too.
 */
export function baseOf<Known extends object>(
  before: Known,
  tries: readonly Partial<Known>[],
  wanted: Partial<Known>,
): Known {
  const records: readonly Known[] = [before, ...tries.map((words) => ({ ...before, ...words }))]
  const pick = (name: keyof Known) => {
    const values: readonly unknown[] = records.map((record) => record[name])
    const value = wanted[name]
    if (values.every((each) => isSame(each, values[0]))) return values[0]
    // All of a list is added anew, for its order counts.
    if (Array.isArray(value)) return [...new Set(values.flat())].filter((item) => !value.includes(item))
    return values.find((each) => !isSame(each, value))
  }
  const names = Object.keys(Object.assign({}, ...records)) as (keyof Known)[]
  return Object.fromEntries(names.map((name) => [name, pick(name)])) as Known
}
