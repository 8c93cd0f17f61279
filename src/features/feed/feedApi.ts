import { Feed, type FeedEntry as FeedEntryMessage } from '../../../protocol/gen/halvex/app/v3/feed_pb'
import type { Gateway } from '../../gateway/gateway'
import { UnreadableRecord } from '../../gateway/wire'
import { announcementFrom } from '../announcements/announcementsApi'
import { commentFrom } from '../comments/commentsApi'
import { groupWorkoutFrom, workoutFrom } from '../workouts/workoutRecordsApi'
import type { FeedEntry, FeedPage } from './feed'

const pageSize = 20

export function createFeedApi(gateway: Gateway) {
  const feed = gateway.client(Feed)
  return {
    async getFeed(groupId: number, pageToken: string | undefined): Promise<FeedPage> {
      const { items, nextPageToken = '' } = await feed.getGroupFeed({ groupId, pageSize, pageToken })
      return { entries: gateway.records(items, entryFrom), nextPageToken }
    },
  }
}

function entryFrom({ announcement, workout, groupWorkout, comment }: FeedEntryMessage): FeedEntry {
  if (!announcement) throw new UnreadableRecord('An entry of the feed has no post')
  return {
    announcement: announcementFrom(announcement),
    workout: workout && workoutFrom(workout),
    groupWorkout: groupWorkout && groupWorkoutFrom(groupWorkout),
    comment: comment && commentFrom(comment),
  }
}
