// @vitest-environment jsdom
import { fireEvent, render, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { useRef, useState } from 'react'
import { expect, test, vi } from 'vitest'
import { addDays } from '../../lib/dates'
import { now } from '../../lib/now'
import { DesignRoot } from '../DesignRoot'
import type { FieldHandle } from './fieldSteps'
import { HXDateTimeField } from './HXDateTimeField'
import { HXFocusSheetField } from './HXFocusSheetField'
import { HXTimeField } from './HXTimeField'
import { HXTimeOfDayField } from './HXTimeOfDayField'

Element.prototype.scrollIntoView = () => {}

const open = (name: RegExp) => userEvent.click(screen.getByRole('button', { name }))
const done = () => userEvent.click(screen.getByText('Done'))
const gone = () => waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
const wheels = () => screen.getAllByRole('spinbutton').map((wheel) => wheel.getAttribute('aria-valuetext'))

test('a duration is reported when the sheet closes, unchanged where no wheel was turned', async () => {
  const change = vi.fn()
  render(<HXTimeField value={5.97} onChanged={change} />)
  await open(/Time/)
  expect(wheels()).toEqual(['0 h', '0 min', '6 s', '.0'])
  await done()
  await gone()
  expect(change).toHaveBeenLastCalledWith(5.97)

  await open(/Time/)
  await userEvent.keyboard('{ArrowDown}{Tab}45{Tab}{ArrowUp}')
  expect(change).toHaveBeenCalledOnce()
  await userEvent.keyboard('{Escape}')
  expect(change).toHaveBeenLastCalledWith(23 * 3600 + 45 * 60 + 7)
})

test('a rest keeps the hour that has no wheel', async () => {
  const change = vi.fn()
  render(<HXTimeField isRest workoutType="intervalsTime" value={3700} onChanged={change} />)
  await open(/Interval Rest/)
  expect(wheels()).toEqual(['1 min', '40 s', '.0'])
  await userEvent.keyboard('{ArrowUp}')
  await done()
  expect(change).toHaveBeenCalledExactlyOnceWith(3760)
})

function TwoFields() {
  const second = useRef<FieldHandle>(null)
  return (
    <>
      <HXFocusSheetField title="Boat" sheetBody={() => 'Boats'} onNext={() => second.current?.focus()} />
      <HXFocusSheetField title="Oars" sheetBody={() => 'All oars'} ref={second} />
      <HXFocusSheetField title="Crew" sheetBody={() => 'People'} enabled={false} />
    </>
  )
}

test('the arrow leads to the next field; a closed sheet gives the focus back and stays closed', async () => {
  render(<TwoFields />)
  await open(/Boat/)
  await userEvent.click(screen.getByLabelText('Next field'))
  await screen.findByText('All oars')
  await done()
  await gone()
  expect(document.activeElement).toBe(screen.getByRole('button', { name: /Oars/ }))
  await userEvent.click(screen.getByText('Crew'))
  expect(screen.queryByRole('dialog')).toBeNull()
})

test('a workout can’t have taken place later than now', async () => {
  const change = vi.fn()
  const start = now()
  render(<HXDateTimeField title="Date & Time" type="dateTime" value={start} onChanged={change} />)
  await open(/Date & Time/)
  await userEvent.keyboard('{ArrowUp}')
  expect(change).toHaveBeenLastCalledWith(start)
  await userEvent.keyboard('{ArrowDown}')
  expect(change).toHaveBeenLastCalledWith(addDays(start, -1))
})

test('a wheel that is pulled beyond its end, as Safari lets a thumb do, keeps its value', async () => {
  const change = vi.fn()
  const morning = new Date(addDays(now(), -1)).setHours(9, 30)
  render(<HXDateTimeField title="Date & Time" type="dateTime" value={morning} onChanged={change} />)
  await open(/Date & Time/)
  const half = screen.getByRole('spinbutton', { name: 'AM or PM' })
  half.scrollTop = -40
  fireEvent.scroll(half)
  expect(change).not.toHaveBeenCalled()
})

function Start({ onChanged }: { onChanged: (time: number) => void }) {
  const [time, setTime] = useState(new Date(2027, 0, 4, 18, 5).getTime())
  const change = (next: number) => {
    setTime(next)
    onChanged(next)
  }
  return <HXTimeOfDayField title="Starts" value={time} onChanged={change} />
}

test.each([
  ['530{Enter}', 17, 30],
  ['1130{Enter}', 23, 30],
  ['7{Enter}', 19, 5],
  ['{Escape}', 18, 5],
])('a time of day is typed: %s', async (keys, hours, minutes) => {
  const change = vi.fn()
  render(
    <DesignRoot>
      <Start onChanged={change} />
    </DesignRoot>,
  )
  await open(/Starts/)
  await screen.findByRole('dialog')
  await userEvent.keyboard(keys)
  await waitFor(() => expect(change).toHaveBeenCalledWith(new Date(2027, 0, 4, hours, minutes).getTime()))
})
