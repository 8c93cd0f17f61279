import { load } from '../../store/operation'

/** Loads on which days the signed-in user was active. */
export const ListStreaks = load('ListStreaks', (_: undefined, { services }) => services.streaks.listStreaks())
