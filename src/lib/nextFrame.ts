/** The longest wait for a frame, in milliseconds: a page that is out of sight has none. */
const patience = 1000

/** Resolves once what stands in the page now has been painted. */
export const nextFrame = (): Promise<void> =>
  new Promise((resolve) => {
    requestAnimationFrame(() => setTimeout(resolve))
    setTimeout(resolve, patience)
  })
