import type { GroupSport } from '../groups/group'
import type { MembershipRole } from '../memberships/membership'

interface EmptyTexts {
  readonly title: string
  /** Explains what it shows and where that comes from: Markdown of ours. */
  readonly infoText: string
  /** The text while it is empty, on one's own profile: what there is to do. */
  readonly emptyStateText: string
  /** The same on somebody else's; "{userName}" stands for their first name. */
  readonly otherUserEmptyStateText: string
}

/** The parts of a profile's dashboard; the summary shows some of them, too. Coach notes bring their own texts. */
export const profileDashboardComponents = {
  dailyCheckIn: {
    title: 'Daily Check-in',
    infoText:
      '**Daily Check-Ins** shows mood and sleep ratings over time, which can help visualize how decisions impact performance.\n\n**Data Source**: Self-reported ratings from the Halvex app’s daily wellness survey',
    emptyStateText: 'Complete daily check-ins in the Halvex app to see wellness trends',
    otherUserEmptyStateText:
      'Encourage {userName} to complete daily check-ins in the Halvex app to see wellness trends',
  },
  readiness: {
    title: 'Readiness',
    infoText:
      '**Readiness** shows an athlete’s physiological ability to perform at their best based on fatigue and fitness.\n\n**Data Source**: Workouts logged for an athlete run through Halvex’s Load Management algorithm',
    emptyStateText: 'Log workouts in the Halvex app to see if you are ready to perform at your best',
    otherUserEmptyStateText:
      'Get {userName} to log workouts in the Halvex app to see if he is ready to perform at his best',
  },
  trainingVolume: {
    title: 'Training Volume',
    infoText:
      '**Training Volume** shows total time an athlete trained in a week. Use it to understand athlete training load.\n\n**Data Source**: Workouts logged for an athlete in Halvex',
    emptyStateText: 'Log workouts in Halvex to see training volume data',
    otherUserEmptyStateText: 'Get {userName} to log workouts in Halvex to see training volume data',
  },
  engagement: {
    title: 'Engagement',
    infoText:
      '**Engagement** shows how much an athlete interacts with Halvex (a proxy for in-person engagement). Research indicates a lack of engagement can signal burnout.\n\n**Data Source**: Athlete activity in Halvex (workouts, posts, likes, comments, etc.)',
    emptyStateText: 'Interact with your team on Halvex to see engagement data',
    otherUserEmptyStateText: 'Get {userName} to interact with his team on Halvex to see engagement data',
  },
  benchmarks: {
    title: 'Erg Benchmarks',
    infoText:
      '**Benchmarks** compare an athlete’s results for key tests with team averages. Interval workouts are filtered out. \n\n**Data Source**: Workouts logged for an athlete and team members in Halvex',
    emptyStateText: 'Log {activityType} benchmarks results in Halvex to see how you compare',
    otherUserEmptyStateText: 'Log {activityType} benchmarks in Halvex to see how {userName} compares',
  },
  accountability: {
    title: 'Accountability (Past Month)',
    infoText:
      '**Accountability** indicates how often an athlete shows up (Attendance) and does training (Adherence).\n\n**Data Source**: Calendar events, associated workouts, and attendance responses',
    emptyStateText: '',
    otherUserEmptyStateText: '',
  },
  measurements: {
    title: 'Measurements',
    infoText:
      '**Measurements** are key data points about an athlete that can help find relative strengths and weaknesses.\n\n**Data Source**: Data inputted in the personal info profile section',
    emptyStateText: '',
    otherUserEmptyStateText: '',
  },
  leaderboard: {
    title: 'Leaderboard',
    infoText:
      '**Leaderboard** ranks the team based on active time, number of workouts, distance, and points.\n\n**Data Source**: Workouts (likes, comments, and wellness for points)',
    emptyStateText: '',
    otherUserEmptyStateText: '',
  },
  squadLeaderboard: {
    title: 'Squad Leaderboard',
    infoText:
      "**Leaderboard** ranks the team's squads based on points.\n\n**Data Source**: Workouts, likes, comments, and wellness",
    emptyStateText: '',
    otherUserEmptyStateText: '',
  },
} as const satisfies Record<string, EmptyTexts>

export type ProfileDashboardComponent = 'coachNotes' | keyof typeof profileDashboardComponents

/** How the benchmarks are headed in a team of each sport. */
export const benchmarkTitles: Readonly<Record<GroupSport, string>> = {
  rowing: 'Erg Benchmarks',
  running: 'Running Benchmarks',
  swimming: 'Swimming Benchmarks',
  other: 'Running Benchmarks',
}

/** How the training volume is headed while it shows points. */
export const trainingPoints = {
  title: 'Training Points',
  infoText:
    '**Training Points** shows total points an athlete gained through training in a week. Use it to understand athlete training load.\n\n**Data Source**: Workouts logged for an athlete in Halvex',
} as const

/** The parts of a profile's second tab. */
export const profileActivityComponents = {
  recentVideos: {
    title: 'Recent Videos',
    infoText:
      '**Recent Videos** includes the latest clips of an athlete, which can help view progress and inspire feedback.\n\n**Data Source**: Videos with athlete tagged that have been uploaded to Halvex',
    emptyStateText: 'Upload videos to Halvex and tag yourself to see all relevant videos in one place',
    otherUserEmptyStateText:
      'Upload videos to Halvex and tag {userName} to see all relevant videos in one place',
  },
  recentTraining: {
    title: 'Recent Training',
    infoText:
      '**Recent Training** shows an Athlete’s last 10 workouts to provide a snapshot of recent activity.\n\n**Data Source**: Workouts logged for an athlete in Halvex',
    emptyStateText: 'Log workouts in Halvex to see a list of recent training activities',
    otherUserEmptyStateText:
      'Get {userName} to log workouts in the Halvex app to see a list of recent training activities',
  },
} as const satisfies Record<string, EmptyTexts>

export type ProfileActivityComponent = keyof typeof profileActivityComponents

/** The text for an empty part; with the name of its person when that is somebody else. */
export const getEmptyStateText = (
  { emptyStateText, otherUserEmptyStateText }: Pick<EmptyTexts, 'emptyStateText' | 'otherUserEmptyStateText'>,
  userName?: string,
): string => (userName ? otherUserEmptyStateText.replaceAll('{userName}', () => userName) : emptyStateText)

/** The parts of one's own dashboard. */
export const profileValues: readonly ProfileDashboardComponent[] = [
  'coachNotes',
  'dailyCheckIn',
  'trainingVolume',
  'readiness',
  'benchmarks',
  'engagement',
  'accountability',
  'measurements',
]
const forTeammates: readonly ProfileDashboardComponent[] = ['trainingVolume', 'benchmarks', 'accountability']

/** The parts that somebody with this role sees on the dashboards of others. */
export const getByRole = (role: MembershipRole): readonly ProfileDashboardComponent[] =>
  role === 'coach' || role === 'bot' || role === 'supporter' ? profileValues : forTeammates
