import {
  Engagement_Type,
  type EngagementSummary as EngagementSummaryMessage,
  Engagements,
} from '../../../protocol/gen/halvex/app/v3/engagements_pb'
import type { Gateway } from '../../gateway/gateway'
import { timeFrom, timestampOf, wireEnum } from '../../gateway/wire'
import type { Complete } from '../../lib/complete'
import { wireRole } from '../memberships/membershipsApi'
import type { EngagementSummary, EngagementsList, EngagementType } from './engagement'

const wireType = wireEnum<EngagementType>({
  all: Engagement_Type.ALL,
  announcement: Engagement_Type.ANNOUNCEMENT,
  group: Engagement_Type.GROUP,
  availability: Engagement_Type.AVAILABILITY,
  scheduleEvent: Engagement_Type.SCHEDULE_EVENT,
  workoutSpec: Engagement_Type.WORKOUT_SPEC,
  chat: Engagement_Type.CHAT,
  video: Engagement_Type.VIDEO,
  message: Engagement_Type.MESSAGE,
  workoutShare: Engagement_Type.WORKOUT_SHARE,
  workout: Engagement_Type.WORKOUT,
  like: Engagement_Type.LIKE,
  integration: Engagement_Type.INTEGRATION,
  mention: Engagement_Type.MENTION,
  wellness: Engagement_Type.WELLNESS,
  note: Engagement_Type.NOTE,
  squad: Engagement_Type.SQUAD,
  aiCalendarSchedule: Engagement_Type.AI_CALENDAR_SCHEDULE,
  saveLineup: Engagement_Type.SAVE_LINEUP,
  comment: Engagement_Type.COMMENT,
})

export function createEngagementsApi(gateway: Gateway) {
  const engagements = gateway.client(Engagements)
  return {
    async listEngagements({ groupId, userId, timeRange }: EngagementsList) {
      const { userEngagements } = await engagements.listEngagements({
        groupId,
        start: asIfUtc(timeRange.start),
        end: asIfUtc(timeRange.end),
        userIds: [userId],
      })
      return gateway.records(userEngagements, summaryFrom)
    },
  }
}

/** The time that the clock shows here, as if it were UTC: weeks begin at the same midnight for everybody. */
function asIfUtc(time: number) {
  const date = new Date(time)
  return timestampOf(
    Date.UTC(
      date.getFullYear(),
      date.getMonth(),
      date.getDate(),
      date.getHours(),
      date.getMinutes(),
      date.getSeconds(),
    ),
  )
}

const summaryFrom = (message: EngagementSummaryMessage): Complete<EngagementSummary> => ({
  uid: message.uid,
  firstName: message.firstName,
  lastName: message.lastName,
  userImage: message.userImage,
  userRole: wireRole.from(message.userRole),
  groupId: message.groupId ?? 0,
  weekCreatedAt: new Date(timeFrom(message.weekCreatedAt) ?? 0).toISOString().slice(0, 10),
  engagementType: wireType.need(message.engagementType ?? Engagement_Type.ALL, 'engagement type'),
  engagementCount: message.engagementCount ?? 0,
})
