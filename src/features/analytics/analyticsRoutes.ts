import { route } from '../../navigation'

export const MyTrainingRoute = route<{ uid?: number }>('MyTrainingRoute')
export const SquadsTrainingRoute = route('SquadsTrainingRoute')
export const LeaderboardRoute = route('LeaderboardRoute')
