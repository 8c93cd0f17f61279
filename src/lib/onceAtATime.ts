/** For a sheet whose code comes with the first tap: another tap before it closes opens no second one. */
export function onceAtATime<Args extends readonly unknown[], Result>(
  show: (...args: Args) => Promise<Result>,
): (...args: Args) => Promise<Result> {
  let shown: Promise<Result> | undefined
  return (...args) => {
    shown ??= show(...args).finally(() => {
      shown = undefined
    })
    return shown
  }
}
