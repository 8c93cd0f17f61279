// @vitest-environment jsdom
import { Code, ConnectError } from '@connectrpc/connect'
import { act, render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { Provider } from 'react-redux'
import { expect, test, vi } from 'vitest'
import { User_Sex } from '../../../../protocol/gen/halvex/app/v3/users_pb'
import { showToast } from '../../../design/toasts/toast'
import { dateOf } from '../../../gateway/wire'
import { Navigation, NavigationView, Page, route } from '../../../navigation'
import { ServicesContext } from '../../../store/hooks'
import { createTestApp, settled, type TestApp } from '../../../testing/app'
import { waitFor } from '../../../testing/waiting'
import { ListSquads } from '../../squads/squadsOperations'
import type { ProfileDetailsSection } from '../../users/profileDetails'
import { GetUser } from '../../users/usersOperations'
import { ProfileDetailsTab } from './ProfileDetailsTab'

/** The details of somebody as whoever is signed in sees them. */
async function open(
  { store, services, pages }: TestApp,
  userId: number,
  openSection?: ProfileDetailsSection,
) {
  // The user has to be in the store before the first render, since the tab draws nothing for a
  // member it doesn't find.
  await store.dispatch(GetUser({ uid: userId })).unwrap()
  const home = route('HomeRoute', { path: '/' })
  pages.add([
    new Page(home, async () => ({
      default: () => <ProfileDetailsTab userId={userId} openSection={openSection} />,
    })),
  ])
  const navigation = new Navigation({ home, pages, context: { store } })
  const view = render(
    <Provider store={store}>
      <ServicesContext value={services}>
        <NavigationView navigation={navigation} loading="" failed={() => ''} />
      </ServicesContext>
    </Provider>,
  )
  // The page's component arrives through a promise, so its headings are waited for. The restricted
  // card has one too, which makes this work for whoever is signed in.
  await screen.findAllByRole('heading')
  return view
}

// Vitest lifts this call above the imports, so the `showToast` imported at the top is already the
// mock.
vi.mock('../../../design/toasts/toast', () => ({ showToast: vi.fn() }))

const section = (name: string) => screen.getByRole('button', { name })
const field = (name: string) => screen.getByRole<HTMLInputElement>('textbox', { name })

/**
 * Replaces the whole text of a field; an empty `text` only clears it. The focus stays in the
 * field, so nothing counts as left until a tab or a write to another field follows.
 */
async function write(name: string, text: string) {
  await userEvent.clear(field(name))
  if (text) await userEvent.type(field(name), text)
}

const all = 'Overview, Contact Information, Emergency Contact, Measurements and Sizes, Team Access'

// The titles follow from whose profile it is and from the viewer's role. A captain doesn't reach
// coach and so gets the single restricted card for somebody else, while supporters keep two
// sections even of their own.
test.each([
  ['SUPPORTER', 'their own', 'Overview, Contact Information'],
  ['ATHLETE', 'their own', all],
  ['COACH', 'somebody’s', all],
  ['CAPTAIN', 'somebody’s', 'Overview'],
] as const)('somebody who is a %s sees %s: %s', async (role, whose, titles) => {
  const app = await createTestApp(role)
  // User 1 is the one signed in; Bea is added as somebody else.
  await open(app, whose === 'their own' ? 1 : app.backend.add('Bea').uid)
  expect(screen.getAllByRole('heading').map(({ textContent }) => textContent)).toEqual(titles.split(', '))
})

// The expected text is the whole card run together, title after value: "Birthdate", then
// "02/29/2004", then "Gender". Only the captain's has the squad field in front, and fields without
// a value read N/A.
test.each([
  ['CAPTAIN', 'OverviewSquadSelect SquadBirthdate02/29/2004GenderFemaleHometownN/AGraduation YearN/A'],
  ['ATHLETE', 'OverviewBirthdate02/29/2004GenderFemaleHometownN/AGraduation YearN/A'],
] as const)('a teammate who is a %s can only look', async (role, text) => {
  const app = await createTestApp(role)
  const { tables, add } = app.backend
  const { uid } = add('Bea')
  const user = tables.users.get(uid)
  // Changed in the backend's table before `open` loads the user, so that the page gets these
  // values.
  if (user) tables.users.put(uid, { ...user, dateOfBirth: dateOf('2004-02-29'), sex: User_Sex.FEMALE })
  await open(app, uid)
  expect(screen.getByRole('heading').parentElement?.textContent).toBe(text)
  expect(screen.queryByRole('textbox')).toBeNull()
})

test('a field is saved when it is left, and not while something is wrong in it', async () => {
  const app = await createTestApp('COACH')
  const { backend, store } = app
  const { uid } = backend.add('Bea')
  const stored = () => backend.tables.users.get(uid)
  const { unmount } = await open(app, uid)
  // The empty name is refused and Bea stays stored, while the hometown from the same form is saved
  // without the spaces around it. One wrong field doesn't hold up the others.
  await write('First Name', '')
  await write('Hometown', ' Basel ')
  await userEvent.tab()
  await act(() => settled(store))
  expect(screen.getByText('The field cannot be empty')).toBeDefined()
  expect(stored()).toMatchObject({ firstName: 'Bea', hometown: 'Basel' })
  expect(field('Hometown').value).toBe('Basel')

  // An edit that couldn't be saved stays, and goes with the next one.
  const calls = vi.spyOn(backend.transport, 'unary')
  // Fails a single call, so the save after it goes through again.
  calls.mockRejectedValueOnce(new ConnectError('Not today', Code.Internal))
  // The x doesn't survive: what is stored in the end is the number 2027.
  await write('Graduation Year', '2x027')
  await userEvent.tab()
  await act(() => settled(store))
  expect(showToast).toHaveBeenCalledWith('Graduation Year could not be saved. Not today')
  expect(stored()?.highSchoolGraduationYear).toBeUndefined()
  // The year isn't touched again, yet it is stored together with the new first name: the failed
  // edit was kept and went along.
  await write('First Name', 'Beatrice')
  await userEvent.tab()
  await act(() => settled(store))
  expect(stored()).toMatchObject({ firstName: 'Beatrice', highSchoolGraduationYear: 2027 })

  // Leaving a field as it was sends nothing.
  calls.mockClear()
  // The text is cleared and typed again, but ends as it began, so leaving the field makes no call.
  await write('Hometown', 'Basel')
  await userEvent.tab()
  expect(calls).not.toHaveBeenCalled()

  // Somebody else has corrected the field while this person typed, and thought better of it.
  await write('Hometown', 'Bern')
  const user = stored()
  // The newer value reaches the store while "Bern" is typed but not yet left. Going back to
  // "Basel", where the edit began, leaves nothing to save, so the field shows "Zug" instead of
  // overwriting it.
  if (user) backend.tables.users.put(uid, { ...user, hometown: 'Zug' })
  await act(() => store.dispatch(GetUser({ uid })))
  await write('Hometown', 'Basel')
  await userEvent.tab()
  await act(() => settled(store))
  expect(field('Hometown').value).toBe('Zug')

  await write('Dietary Restrictions', 'Nuts')
  // Closed without leaving the field first: a text still being typed is saved all the same.
  unmount()
  await waitFor(() => expect(stored()?.dietaryRestrictions).toBe('Nuts'))
})

test('where the sizes are asked for, only they open, with the height in hand', async () => {
  const app = await createTestApp()
  await open(app, 1, 'measurementsAndSizes')
  const isOpen = (name: string) => section(name).getAttribute('aria-expanded') === 'true'
  // The focus is waited for, since it is set in an effect and not by the render itself.
  await waitFor(() => expect(document.activeElement).toBe(field('Height (ft/in)')))
  expect([isOpen('Measurements and Sizes'), isOpen('Overview')]).toEqual([true, false])

  // Typed without clicking anywhere, as the height already has the focus. The digits are read as 5
  // feet and 9 inches, 5 × 12 + 9 = 69, which is the number stored. Clicking the title takes the
  // focus away, which saves, and the second click opens the section again to read the height as it
  // is written out.
  await userEvent.keyboard('59')
  await userEvent.click(section('Measurements and Sizes'))
  await act(() => settled(app.store))
  expect(app.backend.tables.users.get(1)?.height).toBe(69)
  await userEvent.click(section('Measurements and Sizes'))
  expect(field('Height (ft/in)').value).toBe('5\'9"')
})

test('Enter in the menu of squads makes one, and puts the member into it', async () => {
  const app = await createTestApp()
  const { uid } = app.backend.add('Bea')
  await app.store.dispatch(ListSquads({ groupId: 1 }))
  await open(app, uid)
  await userEvent.click(screen.getByRole('button', { name: 'Squad of Bea: none' }))
  await userEvent.type(await screen.findByRole('searchbox'), 'Juniors{Enter}')
  // The button's name carries the squad, so finding it under the new name shows that the member
  // was put into it.
  await screen.findByRole('button', { name: 'Squad of Bea: Juniors' })
  await act(() => settled(app.store))
  expect(app.store.getState().users[uid]?.squads).toMatchObject([{ squadName: 'Juniors' }])
})
