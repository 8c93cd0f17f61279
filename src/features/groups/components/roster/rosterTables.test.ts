/*
 * Checks the roster's search and how members are spread over its tables. The first test calls
 * isFound directly; the second reads the tables' selectors from a store while a role and a query
 * change.
 */
import { expect, test } from 'vitest'
import { createTestApp, settled } from '../../../../testing/app'
import { aUser } from '../../../../testing/records'
import { UpdateUserRole } from '../../../memberships/membershipsOperations'
import { displayName } from '../../../users/user'
import { ListGroupUsers } from '../../../users/usersOperations'
import { UpdateAthletesSearchQuery } from '../../groupsOperations'
import { isFound, rosterTables } from './rosterTables'

test.each([
  ['ann lee', true],
  ['  LEE ann ', true],
  ['annlee', false],
  ['capt', true],
  ['2027', true],
  ['cox', true],
  ['free', false],
  ['', true],
])('a rower who also swims is searched for by "%s": %s', (query, found) => {
  // The first name ends in a space, yet "lee ann" is found, because isFound trims both parts when
  // it turns them round.
  const user = aUser({
    firstName: 'Ann ',
    lastName: 'Lee',
    highSchoolGraduationYear: 2027,
    positions: ['coxswain', 'free'],
  })
  // The user has the position free, but it is none of rowing's, so it isn't searched.
  expect(isFound(user, 'captain', 'rowing', query)).toBe(found)
})

test('everybody stands in the table of their role, also right after giving up their own', async () => {
  const { store, backend } = await createTestApp()
  backend.add('Cas', 'COACH')
  backend.add('Zoe', 'CAPTAIN')
  backend.add('Ben')
  backend.add('Sue', 'SUPPORTER')
  backend.add('Pat', 'PARENT')
  backend.add('Helper', 'BOT')
  await store.dispatch(ListGroupUsers({ groupId: 1 }))
  // A function, so that each call reads the store's present state.
  const tables = () =>
    rosterTables.map(({ selectMembers }) => selectMembers(store.getState()).map(displayName))
  // Pat and Helper stand in none of the tables.
  expect(tables()).toEqual([['Ben', 'Zoe'], ['Ann', 'Cas'], ['Sue']])

  await store.dispatch(UpdateUserRole({ uid: 1, role: 'athlete' })).unwrap()
  await settled(store)
  expect(tables()).toEqual([['Ann', 'Ben', 'Zoe'], ['Cas'], ['Sue']])

  // Only the athletes' query is set, so the other tables keep their rows; "capt" matches Zoe's
  // role.
  store.dispatch(UpdateAthletesSearchQuery('capt'))
  expect(tables()).toEqual([['Zoe'], ['Cas'], ['Sue']])
})
