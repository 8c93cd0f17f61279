import type { User } from '../protocol/gen/halvex/app/v3/users_pb'
import { now } from '../src/lib/now'
import type { Backend } from './backend'
import type { StoredFile } from './files/content'

/** An account that is gone, while something of it may still be among what others have. */
interface Deleted {
  readonly uid: number
  readonly firebaseUid: string
  readonly at: number
}

const deletedIn = ({ data }: Pick<Backend, 'data'>) => data.values<Deleted>('deletedAccounts')

/** Has the records of others looked through for what is left of a deleted account, once the call is through. */
export function noteDeletion(backend: Backend, { uid = 0, firebaseUid = '' }: User): void {
  deletedIn(backend).put(firebaseUid, { uid, firebaseUid, at: now() })
  queueMicrotask(() => removeTraces(backend).catch(console.error))
}

/**
 * Removes the files of those who have gone, but for the pictures that they gave a team, a chat, an event or somebody else,
 * and what they said of others' workouts.
 */
export async function removeTraces(backend: Backend): Promise<void> {
  const { data, tables } = backend
  const deleted = deletedIn(backend).all()
  if (deleted.length === 0) return
  const files = data.values<StoredFile>('files')
  const paths = new Map<string | undefined, string>()
  // These sweep no record away: they look, and let others' calls in between.
  await files.sweep(({ path, token, createdAt }) => {
    const [, , , owner] = path.split('/')
    if (deleted.some(({ firebaseUid, at }) => firebaseUid === owner && createdAt <= at))
      paths.set(token, path)
    return false
  })
  function keep(...addresses: readonly (string | undefined)[]) {
    for (const address of addresses) paths.delete(/[?&]token=([\w-]+)/.exec(address ?? '')?.[1])
    return false
  }
  await tables.groups.sweep(({ picture }) => keep(picture))
  await tables.users.sweep(({ image }) => keep(image))
  await tables.leftAs.sweep(({ image }) => keep(image))
  await tables.chats.sweep(({ image }) => keep(image))
  await tables.calendarEntries.sweep(({ media }) => keep(...media))
  await tables.workouts.sweep((workout) => {
    const { id = 0, images, remark } = workout
    const shown = [...images, ...(remark?.images ?? [])]
    // The athlete's workout stays as whole as it can: the photos are theirs now, the words go.
    if (deleted.some(({ uid }) => uid === remark?.uid))
      tables.workouts.put(id, { ...workout, images: shown, remark: undefined })
    return keep(...shown)
  })
  data.transaction(() => {
    for (const path of paths.values()) files.delete(path)
    for (const { firebaseUid } of deleted) deletedIn(backend).delete(firebaseUid)
  })
}
