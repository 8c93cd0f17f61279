import { route } from '../../navigation'
import type { PastResultsTab } from '../workouts/pastResults'

export const PostAndCommentsRoute = route<{ announcementId: number; commentId?: number }>(
  'PostAndCommentsRoute',
)
export const ContentNotFoundRoute = route('ContentNotFoundRoute')
export const VideosRoute = route<{
  uid?: number
  groupId?: number
  startingTab?: 'tagged' | 'posted' | 'team'
}>('VideosRoute')

export const WorkoutRoute = route<{
  workoutId?: number
  workoutSpecId?: number
  commentId?: number
  initialTab?: PastResultsTab
}>('WorkoutRoute')
