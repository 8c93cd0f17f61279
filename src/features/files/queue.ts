/** What an operation creates or changes. */
export type OperationParent = 'announcement' | 'workout' | 'message' | 'comment'

/**
 * What an operation was filled in with, by its parent. A feature declares its own record beside it:
 *
 *     declare module '../files/queue' {
 *       interface OperationInfos {
 *         comment: CommentInfo
 *       }
 *     }
 */
// biome-ignore lint/suspicious/noEmptyInterface: filled by declaration merging
export interface OperationInfos {}

type InfoOf<Parent> = Parent extends keyof OperationInfos ? OperationInfos[Parent] : unknown

interface OperationOf<Parent extends OperationParent> {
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
export type Operation = { [Parent in OperationParent]: OperationOf<Parent> }[OperationParent]

export const isUnderWay = ({ status }: Operation): boolean => status !== 'error'
