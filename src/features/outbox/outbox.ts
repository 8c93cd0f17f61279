import { counted } from '../../lib/texts'
import type { AppState } from '../../store/state'
import type { AppDispatch, StoreExtra } from '../../store/types'

/** What somebody creates or changes with a submission. */
export type SubmissionParent = 'announcement' | 'workout' | 'message' | 'comment' | 'event' | 'note'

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

export interface SubmissionOf<Parent extends SubmissionParent> {
  /** A UUID, the same for every try: by it the gateway stores a new record once, however often it is sent. */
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
  /** An earlier try had other words, and may have arrived with them. */
  readonly isRewritten?: boolean
  /** The ids of the files that have to be uploaded first. */
  readonly files: readonly string[]
  /** Those of them whose progress is shown; all, unless it says otherwise. */
  readonly shownFiles?: readonly string[]
}

/** A create or an update on its way to the gateway, so that nobody has to wait for it. */
export type Submission = { [Parent in SubmissionParent]: SubmissionOf<Parent> }[SubmissionParent]

export const isUnderWay = ({ status }: Submission): boolean => status !== 'error'

const names: Readonly<Record<SubmissionParent, readonly [one: string, more: string]>> = {
  announcement: ['post', 'posts'],
  workout: ['workout', 'workouts'],
  message: ['message', 'messages'],
  comment: ['comment', 'comments'],
  event: ['event', 'events'],
  note: ['note', 'notes'],
}

/** What is said when it failed, unless its sender has words of its own. */
export const failureOf = ({ parent, type }: Submission): string =>
  `Your ${names[parent][0]} could not be ${type === 'create' ? 'sent' : 'changed'}`

/** "1 post and 2 messages". */
export function countedNames(submissions: readonly Submission[]): string {
  const texts = Object.entries(names).flatMap(([name, [one, more]]) => {
    const { length } = submissions.filter(({ parent }) => parent === name)
    return length === 0 ? [] : counted(length, one, more)
  })
  return new Intl.ListFormat('en').format(texts)
}

/** How a feature sends what waits for it; it stands on the feature's card. */
export interface Sender<Parent extends SubmissionParent> {
  /** Stores it once its files are uploaded, with an operation: `({ info }) => CreateComment({ info })`. */
  readonly send: (submission: SubmissionOf<Parent>) => Sending
  /** Names the talk that it is part of. What somebody says there reaches the gateway in their order. */
  readonly talkOf?: (submission: SubmissionOf<Parent>) => string
  /**
   * What the question says when it failed: "Your post could not be sent". Without it, the failed one stands among the
   * others of its kind, where its author can send it again or discard it.
   */
  readonly failed?: string
  /** Whether its form says itself that it failed. It then has it all still, and the outbox is done with it. */
  readonly isToldByForm?: boolean
}

type Sending = (
  dispatch: AppDispatch,
  getState: () => AppState,
  extra: StoreExtra,
) => { unwrap(): Promise<unknown> }

export type Senders = { readonly [Parent in SubmissionParent]?: Sender<Parent> }

declare module '../../store/feature' {
  interface Feature {
    /** How it sends what somebody wrote. */
    readonly senders?: Senders
  }
}
declare module '../../store/state' {
  interface Services {
    readonly senders: Senders
  }
}
