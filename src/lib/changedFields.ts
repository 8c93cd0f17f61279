/** The fields in which `info` says something else than the record did before. One that is there without a value is emptied. */
export const changedFields = <Info extends object>(before: Info, info: Partial<Info>) =>
  Object.fromEntries(
    Object.entries(info).filter(
      ([name, value]) => JSON.stringify(value) !== JSON.stringify(before[name as keyof Info]),
    ),
  ) as Partial<Info>
