import { createAction } from '@reduxjs/toolkit'
import { TaskQueue } from '../../lib/taskQueue'
import { wait } from '../../lib/wait'
import { ifNotFound } from '../../store/failures'
import { load, type OperationContext, operation } from '../../store/operation'
import { ListUsers } from '../users/usersOperations'
import { type Deletion, type Move, placesOf, type Rename, type Reorder } from './lineupChange'
import type { NewLineup } from './lineupsApi'
import { selectBoardBefore } from './lineupsSelectors'

const calls = new TaskQueue()

/**
 * Runs calls in the order in which they were asked for. Each begins when the store has taken in the answer to the one
 * before: a timeout comes after everything that follows from a promise.
 */
function inOrder<Answer>(call: () => Promise<Answer>): Promise<Answer> {
  const answer = calls.enqueue(call)
  void calls.enqueue(() => wait(0))
  return answer
}

export const ListLineups = load(
  'ListLineups',
  async ({ groupId }: { groupId: number }, { services, dispatch, getState }) => {
    const lineups = await inOrder(() => services.lineups.listLineups(groupId))
    // Who changed it last may have left the team since.
    const userIds = lineups.map(({ lastEditorUid }) => lastEditorUid).filter((id) => !getState().users[id])
    if (userIds.length > 0) void dispatch(ListUsers({ userIds }))
    return lineups
  },
)

export const CreateLineup = operation(
  'CreateLineup',
  ({ submissionId, ...lineup }: NewLineup & { submissionId?: string }, { services: { lineups } }) =>
    inOrder(() => lineups.createLineup(lineup, submissionId)),
)

// The board shows these changes at once and takes them back if the gateway refuses them, see `applyChange`.

/** Renames a line-up. */
export const UpdateLineup = operation('UpdateLineup', ({ groupId, id, name }: Rename, context) =>
  save(context, groupId, ({ lineups }) => lineups.renameLineup(groupId, id, name)),
)

export const DeleteLineup = operation('DeleteLineup', ({ groupId, id }: Deletion, context) =>
  save(context, groupId, ({ lineups }) => lineups.deleteLineup(groupId, id).catch(ifNotFound)),
)

/** Moves an athlete into a line-up, within one, between two, or out of them all. */
export const MoveAthleteInLineup = operation('MoveAthleteInLineup', (move: Move, context) =>
  save(context, move.groupId, ({ lineups }) =>
    lineups.moveAthlete(move, selectBoardBefore(context.state, move.groupId)),
  ),
)

/** Puts a line-up in the place of another. */
export const ReorderLineups = operation('ReorderLineups', ({ groupId, id, targetId }: Reorder, context) =>
  save(context, groupId, async ({ lineups }) => {
    // The gateway asks for places, and somebody else may have changed them.
    const board = await lineups.listLineups(groupId)
    const [oldIndex, newIndex] = placesOf(board, id, targetId)
    return oldIndex < 0 || newIndex < 0 ? board : lineups.reorderLineups(groupId, oldIndex, newIndex)
  }),
)

/** Saves a change in its turn. */
async function save<Answer>(
  { services, dispatch }: OperationContext,
  groupId: number,
  call: (api: OperationContext['services']) => Promise<Answer>,
): Promise<Answer> {
  try {
    return await inOrder(() => call(services))
  } catch (error) {
    // The board has changed meanwhile, most likely.
    void dispatch(ListLineups({ groupId }))
    throw error
  }
}

// The view

/** Chooses the event whose RSVPs the board shows; or none. */
export const SelectLineupCalendarEvent = createAction<number | undefined>('SelectLineupCalendarEvent')
export const ShowAvailability = createAction<boolean>('ShowAvailability')
export const ShowPositions = createAction<boolean>('ShowPositions')
export const ShowHeights = createAction<boolean>('ShowHeights')
