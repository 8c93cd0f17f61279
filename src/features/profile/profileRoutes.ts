import { route } from '../../navigation'

export const ProfileRoute = route<{ userId: number; scrollToNotes?: boolean }>('ProfileRoute', {
  page: () => import('./ProfilePage'),
})
export const BenchmarksReportRoute = route<{ userId: number }>('BenchmarksReportRoute', {
  page: () => import('./BenchmarksReportPage'),
})

export const profileRoutes = [ProfileRoute, BenchmarksReportRoute]
