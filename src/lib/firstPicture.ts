import { nextFrame } from './nextFrame'
import { wait } from './wait'

/** The longest time that everything else waits for the first picture, in milliseconds. */
const patience = 3000

let isDue = false
let drawn: Promise<void> | undefined
let seen: Promise<void> | undefined
let tell = () => {}

/** Says that there is something to show before any answer: from now on operations wait until it is seen. */
export function expectFirstPicture(): void {
  isDue = true
  drawn = new Promise((resolve) => {
    tell = resolve
    setTimeout(resolve, patience)
  })
  void drawn.then(() => {
    isDue = false
  })
  seen = drawn.then(nextFrame).then(() => {
    seen = undefined
  })
}

/** Settles once the first picture stands in the page, before it is painted. */
export const untilFirstPictureIsDrawn = (): Promise<void> | undefined => drawn
/** Settles once the first picture is seen. Those who wait go on one after the other, so that a tap comes in between. */
export const untilFirstPictureIsSeen = (): Promise<void> | undefined => seen?.then(() => wait(0))

/** Tells that the first picture stands in the page. */
export const tellFirstPicture = (): void => tell()

/** Whether what is drawn now stood there when the app was last open: nothing needs to move to its place again. */
export const wasThereBefore = (): boolean => isDue
