import { HXEmptyState } from '../../../design/views/HXEmptyState'

/** Stands where the web dashboard shows a team's squads. */
export const DashboardFrameContent = () => <HXEmptyState message="This feature is only supported on Web" />
