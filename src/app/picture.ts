import { nextFrame } from '../lib/nextFrame'

/** A copy of what the home page looked like, which is shown before any of the app's code has come. */
export interface Picture {
  readonly markup: string
  readonly styles: string
  /** The window's width: in another one the page would look different. */
  readonly width: number
}

const place = 'picture'
const feedIn = (element: Element | null) => element?.querySelector('[aria-label="Feed"]')

/** Copies the page, but only while the feed is in sight from its top on, with nothing over it. */
export function takePicture(): Picture | undefined {
  const root = document.getElementById('root')
  const feed = feedIn(root)
  if (!root || !feed || feed.scrollTop > 0) return undefined
  const middle = document.elementFromPoint(innerWidth / 2, innerHeight / 2)
  if (!feed.contains(middle)) return undefined
  const page = pageIn(root)
  const classes = new Set([...page.querySelectorAll('[class]')].flatMap(({ classList }) => [...classList]))
  const styles = [...document.styleSheets].map(({ cssRules }) => rulesFor(classes, cssRules)).join('')
  return { markup: page.innerHTML, styles, width: innerWidth }
}

/** A copy of the home page without its other tabs, and without what lies over it: those come by themselves. */
function pageIn(root: HTMLElement): HTMLElement {
  const copy = root.cloneNode(true) as HTMLElement
  const feed = feedIn(copy) ?? null
  const tabs = feed?.closest('main')
  const page = tabs?.parentElement?.closest('[tabindex]')
  for (const place of [tabs, page])
    place?.replaceChildren(...[...place.children].filter((child) => child.contains(feed)))
  // Keys would otherwise lead to buttons that are only a picture.
  for (const control of copy.querySelectorAll<HTMLElement>('a, button, [tabindex]')) control.tabIndex = -1
  return copy
}

/** The CSS rules for these classes. The page has many more, from all that was open before. */
function rulesFor(classes: ReadonlySet<string>, rules: CSSRuleList): string {
  return Array.from(rules, (rule) => {
    if (rule instanceof CSSStyleRule) return applies(rule.selectorText, classes) ? rule.cssText : ''
    // The address of a font's file holds only where its rule stands.
    if (rule instanceof CSSFontFaceRule) return ''
    if (!(rule instanceof CSSGroupingRule)) return rule.cssText
    const inner = rulesFor(classes, rule.cssRules)
    return inner && `${rule.cssText.slice(0, rule.cssText.indexOf('{'))}{${inner}}`
  }).join('')
}

/** Whether the classes of a selector are all there: to look for the elements themselves would hold up a thumb. */
const applies = (selector: string, classes: ReadonlySet<string>) =>
  // Conditions such as `:not(…)` don't count: elements may come to meet them.
  selector
    .replace(/:[\w-]+\([^)]*\)/g, '')
    .split(',')
    .some((one) => (one.match(/\.[\w-]+/g) ?? []).every((name) => classes.has(name.slice(1))))

/** Only the cards in sight are laid out: those below can wait until somebody scrolls. */
const sparing = 'article { content-visibility: auto; contain-intrinsic-size: auto 400px }'

/** Lays the picture over the place in which the app draws meanwhile. It can be scrolled, and keeps the last tap. */
export function showPicture({ markup, styles, width }: Picture): boolean {
  if (width !== innerWidth) return false
  const picture = document.createElement('div')
  picture.id = place
  picture.ariaHidden = 'true'
  picture.style.cssText = 'position: fixed; inset: 0; z-index: 1'
  picture.innerHTML = `<style>${styles}${sparing}</style>${markup}`
  const { dataset } = picture
  picture.addEventListener('click', ({ clientX, clientY }) => {
    dataset.tap = `${clientX} ${clientY}`
  })
  // Once the picture was scrolled, something else lies where the tap was.
  picture.addEventListener('scroll', () => delete dataset.tap, true)
  // A finger that lies on the picture keeps it there, so that it can be scrolled while the app's code is busy.
  const hold = () => {
    dataset.held = ''
  }
  picture.addEventListener('touchstart', hold, { passive: true })
  for (const end of ['touchend', 'touchcancel']) picture.addEventListener(end, () => delete dataset.held)
  document.body.append(picture)
  return true
}

/** Takes the picture away. The app goes on where a thumb has scrolled it to, and gets the last tap. */
export async function removePicture(): Promise<void> {
  const picture = document.getElementById(place)
  const seen = feedIn(picture)
  const feed = feedIn(document.getElementById('root'))
  // A swipe would end with what it moves, and a tap is one only once the finger has left.
  for (let top = 0; seen && (seen.scrollTop !== top || picture?.dataset.held === ''); await nextFrame()) {
    top = seen.scrollTop
    if (feed) feed.scrollTop = top
  }
  const [x, y] = picture?.dataset.tap?.split(' ').map(Number) ?? []
  const before = whatIsAt(x, y)
  picture?.remove()
  const now = whatIsAt(x, y)
  // Links in the picture have worked by themselves.
  if (now && now.text === before?.text && !now.element.closest('a'))
    now.element.dispatchEvent(new MouseEvent('click', { bubbles: true, cancelable: true }))
}

function whatIsAt(x?: number, y?: number) {
  const element = x !== undefined && y !== undefined && document.elementFromPoint(x, y)
  return element ? { element, text: element.outerHTML + element.closest('article')?.textContent } : undefined
}
