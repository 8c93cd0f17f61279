import type { Complete } from './complete'

/** The record with these of its fields alone. */
export const pick = <Known extends object, Name extends keyof Known>(record: Known, names: readonly Name[]) =>
  Object.fromEntries(names.map((name) => [name, record[name]])) as Complete<Pick<Known, Name>>
