import { createSelector } from '@reduxjs/toolkit'
import type { AppState } from '../../app/state'
import { selectProgress } from './filesSelectors'
import { isUnderWay, type Operation } from './queue'

export const selectOperations = ({ operations }: AppState): readonly Operation[] => operations.operations

const newestFirst = (operations: readonly Operation[]) =>
  operations.toSorted((one, other) => other.createdAt - one.createdAt)

/** The posts and workouts that the selected team's feed shows before they are there. */
export const selectFeedOperations: (state: AppState) => readonly Operation[] = createSelector(
  [selectOperations, ({ groups }: AppState) => groups.selectedGroup],
  (operations, selectedGroup) =>
    newestFirst(
      operations.filter(
        (operation) =>
          isUnderWay(operation) &&
          operation.type === 'create' &&
          operation.groupId === selectedGroup &&
          (operation.parent === 'announcement' || operation.parent === 'workout'),
      ),
    ),
)

/** The newest change of a post or workout that is still under way. */
export const selectUpdateOperation = (
  state: AppState,
  parent: Operation['parent'],
  parentId: number,
): Operation | undefined =>
  newestFirst(
    selectOperations(state).filter(
      (operation) =>
        isUnderWay(operation) &&
        operation.type === 'update' &&
        operation.parent === parent &&
        operation.parentId === parentId,
    ),
  )[0]

/** How much of its files has been uploaded, in percent. */
export const selectOperationProgress = (state: AppState, { files, shownFiles = files }: Operation): number =>
  selectProgress(state, shownFiles)
