import { createSelector } from '@reduxjs/toolkit'
import type { AppState } from '../../store/state'
import { selectProgress } from '../files/filesSelectors'
import { isUnderWay, type Submission } from './outbox'

/** What is on its way or has failed, in the order in which it was written. */
export const selectSubmissions: (state: AppState) => readonly Submission[] = createSelector(
  [({ outbox }: AppState) => outbox.submissions],
  (submissions) => submissions.filter(({ status }) => status !== 'discarded'),
)

export const selectSubmission = (state: AppState, id: string): Submission | undefined =>
  selectSubmissions(state).find((submission) => submission.id === id)

/** Something that its author has given up, as long as it may still stand somewhere. */
export const selectDiscarded = ({ outbox }: AppState, id: string): Submission | undefined =>
  outbox.submissions.find((submission) => submission.id === id && submission.status === 'discarded')

const newestFirst = (submissions: readonly Submission[]) =>
  submissions.toSorted((one, other) => other.createdAt - one.createdAt)

/** The posts and workouts that the selected team's feed shows before they are there. */
export const selectFeedSubmissions: (state: AppState) => readonly Submission[] = createSelector(
  [selectSubmissions, ({ groups }: AppState) => groups.selectedGroup],
  (submissions, selectedGroup) =>
    newestFirst(
      submissions.filter(
        (submission) =>
          isUnderWay(submission) &&
          submission.type === 'create' &&
          submission.groupId === selectedGroup &&
          (submission.parent === 'announcement' || submission.parent === 'workout'),
      ),
    ),
)

/** The newest change of a post or workout that is still under way. */
export const selectUpdateSubmission = (
  state: AppState,
  parent: Submission['parent'],
  parentId: number,
): Submission | undefined =>
  newestFirst(
    selectSubmissions(state).filter(
      (submission) =>
        isUnderWay(submission) &&
        submission.type === 'update' &&
        submission.parent === parent &&
        submission.parentId === parentId,
    ),
  )[0]

/** How much of its files has been uploaded, in percent. */
export const selectSubmissionProgress = (
  state: AppState,
  { files, shownFiles = files }: Submission,
): number => selectProgress(state, shownFiles)
