/** The kinds of things that can be reported to the coaches. */
export type ReportType = 'comment' | 'workout' | 'user' | 'announcement' | 'message'

/** Somebody's report of content, or of a person. */
export interface Report {
  readonly id: number
  readonly type: ReportType
  /** Of the record that `type` names. */
  readonly reportedId: number
  readonly uid: number
  readonly reason: string
  /** A picture of what was reported. */
  readonly image?: string
  readonly reviewed: boolean
  readonly remove: boolean
  readonly createdAt: number
  readonly updatedAt: number
}

/** Names what is reported; a workout or a comment goes with its first picture. */
export type Reportable = Pick<Report, 'type' | 'reportedId' | 'image'>
