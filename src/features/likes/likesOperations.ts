import { TaskQueues } from '../../lib/taskQueue'
import { wait } from '../../lib/wait'
import { load, operation } from '../../store/operation'
import { ListUsers } from '../users/usersOperations'
import { type LikeType, likedItem } from './like'

interface LikeActionArgs {
  /** Of the post, comment or message. */
  readonly id: number
  readonly type: LikeType
  /** False takes the like back. */
  readonly like: boolean
}

/** Quick taps on one heart reach the gateway in their order, so that the last one counts. */
const requests = new TaskQueues()

/**
 * Likes something, or takes a like back, and gives the new like. The item shows it at once, see `followLikes`;
 * when it fails, the heart goes back.
 */
export const LikeAction = operation(
  'LikeAction',
  ({ id, type, like }: LikeActionArgs, { services: { likes } }) =>
    requests.enqueue(likedItem(type, id), async () => {
      // Preparing a call takes a slow phone longer than drawing the heart, which comes first.
      await wait(0)
      return like ? likes.create(id, type) : likes.deleteLike(id, type)
    }),
  { failure: 'nobody' },
)

/** Finds out who likes something. They show once all of them are known: nobody is left out, nor comes in between. */
export const ListLikes = load(
  'ListLikes',
  async ({ parentId, type }: { parentId: number; type: LikeType }, { services, dispatch }) => {
    const likes = await services.likes.listLikes(parentId, type)
    await dispatch(ListUsers({ userIds: likes.map(({ uid }) => uid) })).unwrap()
    return likes
  },
)
