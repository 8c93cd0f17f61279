/**
 * The stack of pages. A feature names what can be opened, and says in its card which page that is:
 *
 *     export const RoleRoute = route<{ userId: number }, Role>('RoleRoute')
 *
 *     pages: pages(routes, { RoleRoute: () => import('./RolePage') })
 *
 *     export default function RolePage({ userId }: ArgsOf<typeof RoleRoute>) {
 *       const { close } = usePage(RoleRoute) // close(role) gives the result of:
 *
 *     const role = await navigate.push(RoleRoute, { userId }) // with const navigate = useNavigation()
 *
 * A covered page stays as it was left. Dialogs, sheets and menus call `useLayer`, so that "back" closes them first.
 */
export { Boundary } from './Boundary'
export { useLeaveGuard, useNavigation, useOnShow, usePage, usePageContainer, usePageTitle } from './hooks'
export { Kept } from './Kept'
export { useLayer } from './layers'
export { NavigationView } from './NavigationView'
export { Navigation, type NavigationSettings } from './navigation'
export { KnownPages, Page, pages } from './page'
export {
  type ArgsOf,
  type Guard,
  type GuardContext,
  type NoArgs,
  type ResultOf,
  type Route,
  route,
  type Visit,
} from './route'
export { fade, noTransition, slide, type Transition } from './transitions'
