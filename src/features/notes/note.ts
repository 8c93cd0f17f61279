/** A coach's note about a member of their team. */
export interface Note {
  readonly id: number
  /** Whom it is about. */
  readonly uid: number
  /** Who wrote it. */
  readonly coachId: number
  readonly groupId: number
  readonly note: string
  /** Hidden from the member it is about. */
  readonly isCoachOnly: boolean
  readonly createdAt: number
  readonly updatedAt: number
}

/** The content of a note. */
export type NoteInfo = Pick<Note, 'note' | 'isCoachOnly'>

export const newNote: NoteInfo = { note: '', isCoachOnly: false }

/** The newest first. */
export const compareNotes = (one: Note, other: Note): number => other.createdAt - one.createdAt

/** Somebody in a team, whose notes are listed. */
export interface NotesOwner {
  readonly groupId: number
  readonly userId: number
}

/** A note that is on its way to the gateway. */
export interface NewNote {
  readonly owner: NotesOwner
  readonly info: NoteInfo
}

declare module '../outbox/outbox' {
  interface SubmissionInfos {
    /** With the stored one that it changes. */
    note: NewNote & { readonly stored?: Note }
  }
}

/** Under which the notes about somebody are kept. */
export const notesKey = ({ groupId, userId }: NotesOwner): string => `${groupId}-${userId}`

/** The notes about somebody, as far as they are loaded. */
export interface PaginatedNotes {
  readonly ids: readonly number[]
  /** Empty after the last note. */
  readonly nextPageToken: string
  /** How many there are in all. */
  readonly totalCount: number
}

export const notesPerPage = 3

/** How many pages there are; always one. */
export const pageCount = ({ ids, totalCount }: PaginatedNotes): number =>
  Math.max(1, Math.ceil(Math.max(ids.length, totalCount) / notesPerPage))
