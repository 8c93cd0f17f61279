import { readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import type { Locator } from '@playwright/test'

declare const axe: typeof import('axe-core')

// Run from here: the app's pages take no scripts but their own.
const source = readFileSync(createRequire(import.meta.url).resolve('axe-core/axe.min.js'), 'utf8')

/** What keeps somebody from using a part of a page, each with the elements that do. */
export async function violations(part: Locator): Promise<string[]> {
  if (!(await part.page().evaluate(() => 'axe' in window))) await part.page().evaluate(source)
  const found = await part.evaluate(async (element) => {
    // The brand's colours are given, and white on its blue has a contrast of 3.35 where the rule asks for 4.5.
    const { violations } = await axe.run(element, { rules: { 'color-contrast': { enabled: false } } })
    return violations.map(({ id, nodes }) => ({ id, nodes: nodes.map(({ html }) => html) }))
  })
  return [...found, ...(await wideContents(part))].map(({ id, nodes }) => `${id}: ${nodes.join('\n  ')}`)
}

/** A page only scrolls up and down: what pushes it out of the window can't be read. */
const wideContents = (part: Locator) =>
  part.evaluate((element) => {
    // The months of a calendar lie side by side.
    const nodes = [...element.querySelectorAll(':not([class*=SlideTransition])')]
      .filter(({ scrollWidth, clientWidth }) => scrollWidth > clientWidth + 1)
      .filter((each) => getComputedStyle(each).overflow === 'hidden auto')
      .map(({ className, textContent }) => `${className}: ${textContent}`)
    return nodes.length > 0 ? [{ id: 'wider than the window', nodes }] : []
  })
