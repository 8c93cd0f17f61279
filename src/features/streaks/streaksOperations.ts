import { operation } from '../../store/operation'

/** Loads on which days the signed-in user was active. */
export const ListStreaks = operation(
  'ListStreaks',
  (_: undefined, { services }) => services.streaks.listStreaks(),
  { failure: 'page' },
)
