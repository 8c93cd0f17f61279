// Questions that several features ask alike.
import { showHXDialog } from './HXDialog'

/** Tells what went wrong. */
export const showErrorDialog = (title: string, message: string): Promise<unknown> =>
  showHXDialog({ title, bodyText: message })

/** Asks before something is deleted: `item` names it in lower case, as in "workout", where it isn’t in plain sight. */
export async function showDeleteDialog(item?: string): Promise<boolean> {
  const accepted = await showHXDialog({
    title: item ? `Delete ${item}` : 'Delete',
    bodyText: item
      ? `This action can not be undone. Are you sure you want to delete this ${item}?`
      : 'Are you sure you want to delete this?',
    acceptText: 'Delete',
    acceptTextRed: true,
    denyText: 'Cancel',
  })
  return accepted ?? false
}

/** Whether a change is for all following events of a series too; null when dismissed. */
export const OptionsDialog = {
  show: (title: string): Promise<boolean | null> =>
    showHXDialog({
      title,
      options: [
        { title: 'This event', value: false },
        { title: 'This and all following events', value: true },
      ],
      acceptText: 'Confirm',
    }),
}

/** Asks before a video is deleted. */
export const ConfirmationDialog = {
  show: (): Promise<boolean | null> =>
    showHXDialog({
      title: 'Are you sure you want to delete this video?',
      acceptText: 'Yes',
      denyText: 'No',
    }),
}
