import { operation } from '../../store/operation'

/** Puts the practices into the selected team's calendar that a coach describes in their own words. */
export const CreateSchedule = operation(
  'CreateSchedule',
  ({ schedule }: { schedule: string }, { state, services }) => {
    const groupId = state.groups.selectedGroup
    if (groupId === undefined) throw new Error('Please select a team first')
    return services.calendar.createSchedule(groupId, schedule)
  },
)
