import type { Failure } from '../../lib/failure'
import { now } from '../../lib/now'
import { day } from '../../lib/spans'
import { counted } from '../../lib/texts'
import type { AppState, Services } from '../../store/state'
import type { AppDispatch, StoreExtra } from '../../store/types'

/**
 * The contents of submissions, by their parent. A feature declares its own beside its record:
 *
 *     declare module '../outbox/outbox' {
 *       interface SubmissionInfos {
 *         comment: CommentInfo
 *       }
 *     }
 */
// biome-ignore lint/suspicious/noEmptyInterface: filled by declaration merging
export interface SubmissionInfos {}

/** The kind of record that a submission creates or changes. */
export type SubmissionParent = keyof SubmissionInfos

type InfoOf<Parent extends SubmissionParent> = SubmissionInfos[Parent]

/** What is known of a submission's earlier tries. */
export interface Tries<Parent extends SubmissionParent = SubmissionParent> {
  /** Takes the place of the id at the gateway, once that knows something else by it. */
  readonly requestId?: string
  /** What was sent without an answer, the first words first. The gateway may have stored any of them. */
  readonly unanswered?: readonly InfoOf<Parent>[] | undefined
  /** The new record that one of them has made: the next one changes it. */
  readonly stored?: { readonly record: unknown } | undefined
}

export interface SubmissionOf<Parent extends SubmissionParent = SubmissionParent> extends Tries<Parent> {
  /** A UUID, the idempotency key of every try: by it the gateway stores a new record once, however often it is sent. */
  readonly id: string
  /** The team that it belongs to. */
  readonly groupId: number
  readonly parent: Parent
  readonly type: 'create' | 'update'
  /**
   * Waits for its uploads, is with the gateway, or has failed. One that succeeded is gone. One that was discarded, too,
   * unless it may have arrived: then it is being taken back.
   */
  readonly status: 'pending' | 'inProgress' | 'error' | 'discarded'
  readonly createdAt: number
  /** The id of the record that an update changes. */
  readonly parentId?: number
  readonly info: InfoOf<Parent>
  /** Why the last try failed. */
  readonly failure?: Failure
  /** The ids of the files that have to be uploaded first. */
  readonly files: readonly string[]
  /** The files whose progress is shown; all, unless it says otherwise. */
  readonly shownFiles?: readonly string[]
}

/** A create or an update on its way to the gateway, so that nobody has to wait for it: a job in a persistent queue. */
export type Submission = { [Parent in SubmissionParent]: SubmissionOf<Parent> }[SubmissionParent]

export const isUnderWay = ({ status }: Submission): boolean => status === 'pending' || status === 'inProgress'

export const senderOf = ({ parent }: Submission, { senders }: Services): Sender | undefined =>
  senders[parent] as Sender | undefined

/** Names the talk that a submission is part of, or else the record: what has the same name is sent in its order. */
export const talkOf = (submission: Submission, services: Services): string => {
  const { parent, parentId, id } = submission
  return senderOf(submission, services)?.talkOf?.(submission) ?? `${parent} ${parentId ?? id}`
}

/** How long the gateway remembers at least what it has stored, and by which id. */
const remembered = 30 * day

/** Whether the gateway may store a submission a second time by now. Then its author is asked first. */
export const isForgotten = ({ createdAt }: Submission): boolean => now() - createdAt >= remembered

const names: Readonly<Record<SubmissionParent, readonly [one: string, more: string, made: string]>> = {
  announcement: ['post', 'posts', 'sent'],
  workout: ['workout', 'workouts', 'saved'],
  message: ['message', 'messages', 'sent'],
  comment: ['comment', 'comments', 'sent'],
  event: ['event', 'events', 'saved'],
  schedule: ['schedule', 'schedules', 'created'],
  note: ['note', 'notes', 'saved'],
  lineup: ['lineup', 'lineups', 'saved'],
  chat: ['chat', 'chats', 'created'],
  squad: ['squad', 'squads', 'saved'],
}

/** The title of the question about what failed in one talk: "Your 2 messages could not be sent". */
export function titleOf(failed: readonly [Submission, ...Submission[]]): string {
  const [one, more, made] = names[failed[0].parent]
  const { size } = new Set(failed.map(({ id, parentId = id }) => parentId))
  const isChange = failed.every(({ type }) => type === 'update')
  return `Your ${size > 1 ? `${size} ${more}` : one} could not be ${isChange ? 'changed' : made}`
}

/** "1 post and 2 messages". */
export function countedNames(submissions: readonly Submission[]): string {
  const texts = Object.entries(names).flatMap(([name, [one, more]]) => {
    const { length } = submissions.filter(({ parent }) => parent === name)
    return length === 0 ? [] : counted(length, one, more)
  })
  return new Intl.ListFormat('en').format(texts)
}

/** The way in which a feature sends its submissions; it stands on the feature's card. */
export interface Sender<Parent extends SubmissionParent = SubmissionParent> {
  /**
   * Stores it once its files are uploaded, with an operation: `({ info }) => CreateComment({ info })`. An update also has
   * what earlier tries said in other words, as `unanswered`: see `baseOf`.
   */
  readonly send: (submission: SubmissionOf<Parent>) => Sending
  /**
   * Names the talk that it is part of. What somebody says there reaches the gateway in their order, and what failed stands
   * there as "Not sent" until its author sends it again or discards it.
   */
  readonly talkOf?: (submission: SubmissionOf<Parent>) => string
  /**
   * Whether a question tells that it failed while its form is open: another try then asks nothing a second time.
   * Other forms say so themselves, see `useSubmit`.
   */
  readonly asksOverForm?: boolean

  // The rest is for a try whose answer was lost: nobody knows whether its record is stored, and the form may say something
  // else by now, or be given up.

  /** A corrected creation: gives the record that an earlier try has stored what the form says now. */
  change?(submission: SubmissionOf<Parent>, record: unknown): Sending
  /** The part of a form that `change` can't correct. Where the form differs in it, the record is deleted and made anew. */
  readonly fixed?: (info: InfoOf<Parent>, state: AppState) => unknown
  /** A creation that was given up, or is made anew: deletes the record of the earlier try. */
  delete?(record: unknown): Sending
  /**
   * Where the page of the form also lists the records: whether this one stood there before the form was corrected. Then its
   * author has seen it, and means another one.
   */
  isListed?(state: AppState, record: unknown): boolean
  /** An update that now reaches other records than the earlier try: takes that one back first. */
  readonly undo?: (submission: SubmissionOf<Parent>) => Sending | undefined
  /**
   * A creation that was given up: a form that the gateway refuses, because it is empty or for no team. Sent under the id of
   * the earlier try, it gets that one's answer if there is one, and so tells which record to delete.
   */
  blank?(info: InfoOf<Parent>): InfoOf<Parent>
  /** An update that was given up: the form as it began. Saving that takes the change back. */
  begun?(info: InfoOf<Parent>, dispatch: AppDispatch): InfoOf<Parent>
  /** Whether a list shows the new record. Then it is stored, whatever the last try seemed to say. */
  isShown?(state: AppState, submission: SubmissionOf<Parent>): boolean
}

/** An operation, or a function that dispatches several. */
export type Sending = (
  dispatch: AppDispatch,
  getState: () => AppState,
  extra: StoreExtra,
) => Promise<unknown> & { unwrap?(): Promise<unknown> }

/** Sends it, and fails if that does: `await dispatch(answerOf(sending))`. */
export const answerOf =
  (sending: Sending): ((...store: Parameters<Sending>) => Promise<unknown>) =>
  (...store) => {
    const sent = sending(...store)
    return sent.unwrap?.() ?? sent
  }

type Senders = { readonly [Parent in SubmissionParent]?: Sender<Parent> }

declare module '../../store/feature' {
  interface Feature {
    /** The ways in which it sends what somebody wrote. */
    readonly senders?: Senders
  }
}
declare module '../../store/state' {
  interface Services {
    readonly senders: Senders
  }
}
