// @vitest-environment jsdom
import { fireEvent, render, screen } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import { isBesideControls } from './askToUnlink'
import { EffortSlider } from './components/EffortSlider'

// The listener's results are compared in the order of the clicks: the scale gives false, the
// heading true.
test('a tap on the scale of the effort rates the workout, and falls beside no control', () => {
  const isBeside = vi.fn(isBesideControls)
  render(
    // biome-ignore lint/a11y: stands for the form, which listens in the same way
    <div onClick={isBeside}>
      <EffortSlider title="Effort" effort={undefined} onChanged={() => undefined} />
    </div>,
  )
  // The slider role sits on the input inside the thumb, so two parents up is the root that
  // isBesideControls looks for by its class.
  fireEvent.click(screen.getByRole('slider').parentElement?.parentElement ?? document.body)
  fireEvent.click(screen.getByText('Effort'))
  expect(isBeside.mock.results.map(({ value }) => value)).toEqual([false, true])
})
