/** What scrolls an element. It can be asked for in an effect, so that nothing needs to be drawn before it is known. */
export function scrollerAround(element: Element): Element {
  const parent = element.parentElement
  if (!parent) return element
  return /auto|scroll/.test(getComputedStyle(parent).overflowY) ? parent : scrollerAround(parent)
}
