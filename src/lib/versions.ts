const identifiers = '[0-9A-Za-z-]+(?:\\.[0-9A-Za-z-]+)*'
const form = new RegExp(`^(\\d+\\.\\d+\\.\\d+)(?:-(${identifiers}))?(?:\\+(${identifiers}))?$`)

export const isVersion = (text: string): boolean => form.test(text)

const isNumber = (text: string) => /^\d+$/.test(text)

/** Numbers count as numbers and stand below words; a list that goes on stands above its own beginning. */
function compareLists(one = '', other = ''): number {
  const [parts, others] = [one.split('.'), other.split('.')]
  for (const [index, part] of parts.entries()) {
    const its = others[index]
    if (its === undefined) return 1
    if (isNumber(part) !== isNumber(its)) return isNumber(part) ? -1 : 1
    const difference = isNumber(part) ? Number(part) - Number(its) : Number(part > its) - Number(part < its)
    if (difference !== 0) return difference
  }
  return parts.length - others.length
}

/** Build metadata counts: 9.2.14 is below 9.2.14+1, and above 9.2.14-beta. */
export function isVersionBelow(version: string, other: string): boolean {
  const [, numbers, preview, build] = form.exec(version) ?? []
  const [, itsNumbers, itsPreview, itsBuild] = form.exec(other) ?? []
  const difference =
    compareLists(numbers, itsNumbers) ||
    Number(!preview) - Number(!itsPreview) ||
    compareLists(preview, itsPreview) ||
    Number(!itsBuild) - Number(!build) ||
    compareLists(build, itsBuild)
  return difference < 0
}
