/** A device that the user gets pushes on. */
export interface NotificationToken {
  readonly id: number
  /** The name of its model. */
  readonly device: string
  readonly uid: number
  /** Whether it is this one. */
  readonly isCurrent: boolean
  readonly createdAt: number
  readonly updatedAt: number
}
