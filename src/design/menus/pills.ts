/** A value that shows as a coloured pill: a role, a position, a squad. */
export interface OverlayPillMenuEntry<T> {
  readonly value: T
  readonly label: string
  readonly backgroundColor: string
  readonly textColor: string
  readonly iconColor?: string
}

/** How well a label fits what was searched for; 0 is best. */
const rankOf = (label: string, search: string): number =>
  label === search ? 0 : label.startsWith(search) ? 1 : 2

/** The entries whose label has the searched text in it, the best first. Without a text, all as they are. */
export function searched<T>(
  entries: readonly OverlayPillMenuEntry<T>[],
  text: string,
): readonly OverlayPillMenuEntry<T>[] {
  const search = text.trim().toLowerCase()
  if (!search) return entries
  return entries
    .map((entry) => ({ entry, label: entry.label.toLowerCase() }))
    .filter(({ label }) => label.includes(search))
    .sort(
      (one, other) =>
        rankOf(one.label, search) - rankOf(other.label, search) || (one.label < other.label ? -1 : 1),
    )
    .map(({ entry }) => entry)
}

interface Choice {
  readonly multiSelect?: boolean | undefined
  readonly allowDeselect?: boolean | undefined
}

/** The selection after a press on a value. */
export function toggled<T>(
  selected: readonly T[],
  value: T,
  { multiSelect, allowDeselect }: Choice,
): readonly T[] {
  if (selected.includes(value)) return allowDeselect ? selected.filter((other) => other !== value) : selected
  return multiSelect ? [...selected, value] : [value]
}
