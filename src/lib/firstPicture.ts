/** So long everything else waits for it at most, in milliseconds. */
const patience = 1500

let drawn: Promise<void> | undefined
let tell = () => {}

/** Something to look at is there before any answer: from now on calls wait until it is drawn. */
export function expectFirstPicture(): void {
  drawn = new Promise((resolve) => {
    tell = resolve
    setTimeout(resolve, patience)
  })
}

export const untilFirstPicture = (): Promise<void> | undefined => drawn

/** To be told when it stands in the page: it is seen with the next frame. */
export const tellFirstPicture = (): void => void requestAnimationFrame(() => setTimeout(tell))
