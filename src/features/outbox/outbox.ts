/** What somebody creates or changes with a submission. */
export type SubmissionParent = 'announcement' | 'workout' | 'message' | 'comment'

/**
 * What a submission was filled in with, by its parent. A feature declares its own record beside it:
 *
 *     declare module '../outbox/outbox' {
 *       interface SubmissionInfos {
 *         comment: CommentInfo
 *       }
 *     }
 */
// biome-ignore lint/suspicious/noEmptyInterface: filled by declaration merging
export interface SubmissionInfos {}

type InfoOf<Parent> = Parent extends keyof SubmissionInfos ? SubmissionInfos[Parent] : unknown

interface SubmissionOf<Parent extends SubmissionParent> {
  readonly id: string
  /** The team that was selected when it was queued. */
  readonly groupId: number
  readonly parent: Parent
  readonly type: 'create' | 'update'
  /** Waits for its uploads, is with the gateway, or has failed. One that succeeded is gone. */
  readonly status: 'pending' | 'inProgress' | 'error'
  readonly createdAt: number
  /** What an update changes. */
  readonly parentId?: number
  readonly info: InfoOf<Parent>
  /** The ids of the files that have to be uploaded first. */
  readonly files: readonly string[]
  /** Those of them whose progress is shown; all, unless it says otherwise. */
  readonly shownFiles?: readonly string[]
}

/** A create or an update that waits for its uploads, so that nobody else has to. */
export type Submission = { [Parent in SubmissionParent]: SubmissionOf<Parent> }[SubmissionParent]

export const isUnderWay = ({ status }: Submission): boolean => status !== 'error'
