import { createStore } from '../app/store'
import { SetTab } from '../features/home/home'
import { ListUsers } from '../features/users/usersOperations'
import type { Gateway } from '../gateway/gateway'
import type { PhoneServices } from '../store/state'
import { aUser } from './records'

/** How long 1,000 dispatched actions take, in milliseconds, with this many people in the state. */
export async function measureStore(people: number): Promise<number> {
  const gateway = { client: () => ({}) } as unknown as Gateway
  const phone = { settings: {} } as unknown as PhoneServices
  const { store, services } = createStore({ gateway, phone, showFailure() {}, report() {}, log() {} })
  await services.loadMemberFeatures()
  const users = Array.from({ length: people }, (_, index) => aUser({ id: index + 1 }))
  store.dispatch(ListUsers.fulfilled(users, 'ListUsers#measured', { userIds: [] }))
  const dispatch = () => {
    for (let index = 0; index < 1000; index++) store.dispatch(SetTab(index % 2 ? 'feed' : 'calendar'))
  }
  dispatch()
  const start = performance.now()
  dispatch()
  return performance.now() - start
}
