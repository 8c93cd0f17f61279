/** A page that is out of sight has no frames. In milliseconds. */
const patience = 1000

/** Resolves once what stands in the page now has been painted. */
export const nextFrame = (): Promise<void> =>
  new Promise((resolve) => {
    requestAnimationFrame(() => setTimeout(resolve))
    setTimeout(resolve, patience)
  })
