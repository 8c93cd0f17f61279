import { isGone, isUnreachable } from '../../lib/failure'
import { toFailure } from '../../store/failures'
import type { Services } from '../../store/state'
import type { FileData } from '../files/file'
import type { Submission } from './outbox'

/** A submission as the device keeps it: with enough to go on when the app is opened again, maybe by another build. */
export interface Kept {
  /** The shape of the submission. Builds that named none kept the first. */
  readonly version?: number
  readonly submission: Submission
  readonly files: readonly { readonly file: FileData; readonly content?: Blob | undefined }[]
}

/** Gives a submission the shape of the next version. It may ask the gateway for what older builds didn't keep. */
type Migration = (submission: Submission, services: Services) => Promise<Submission>

/**
 * From each version to the next. Whoever changes what a submission holds (`SubmissionInfos`, `Tries`) adds one, unless
 * what is kept already can be read as it is.
 */
const migrations: readonly Migration[] = [
  async (submission, services) => {
    // What was sent without an answer was a single try, by itself.
    const unanswered = submission.unanswered && [submission.unanswered].flat()
    const info = submission.type === 'update' ? await withBefore(submission, services) : submission.info
    return { ...submission, info, unanswered } as Submission
  },
]

/** The version that this build keeps and sends. */
export const currentVersion = migrations.length + 1

/**
 * The submission as this build sends it. Gives `'unknown'` for what only another build can send, and nothing as long as
 * the gateway can't be asked for what is missing.
 */
export async function migrated(kept: Kept, services: Services): Promise<Submission | 'unknown' | undefined> {
  const { version: from = 1, submission } = kept
  if (from > currentVersion || !services.senders[submission.parent]) return 'unknown'
  try {
    let result = submission
    for (const migrate of migrations.slice(from - 1)) result = await migrate(result, services)
    return result
  } catch (error) {
    const failure = toFailure(error)
    if (isGone(failure)) return 'unknown'
    if (isUnreachable(failure)) return undefined
    throw error
  }
}

/** A change says how its form began. Where it doesn't, that is what is stored now. */
async function withBefore(submission: Submission, services: Services): Promise<Submission['info']> {
  const { parentId: id = 0, groupId } = submission
  switch (submission.parent) {
    case 'announcement': {
      const { info } = submission
      const before =
        info.before ?? (await services.announcements.getAnnouncement(groupId, { announcementId: id }))
      return { ...info, before }
    }
    case 'message': {
      const { info } = submission
      return { ...info, before: info.before ?? (await services.messages.getMessage(id)) }
    }
    case 'workout': {
      const { info } = submission
      const { groups, addedGroups, removedGroups } = info
      const savedGroups = info.savedGroups ?? [
        ...groups.filter((group) => !addedGroups.includes(group)),
        ...removedGroups,
      ]
      return { ...info, savedGroups, before: info.before ?? (await services.workouts.getWorkout({ id })) }
    }
    case 'event': {
      const { info } = submission
      if (info.before) return info
      const { calendarEntry: entry, workoutSpec: spec } = await services.calendar.getEvent(info.info.id)
      return { ...info, before: { entry, spec } }
    }
    default:
      return submission.info
  }
}
