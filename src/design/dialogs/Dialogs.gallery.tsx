/*
 * Shows the app's dialogs for trying out by hand. Those called as functions stand in a table, each
 * behind a button that awaits its promise and shows the result. The large one is a component that
 * lives on the page and is opened and closed by state.
 */
import { useState } from 'react'
import { HXButton } from '../buttons/HXButton'
import { Sample } from '../gallery/Sample'
import { DesktopDialog } from './DesktopDialog'
import { ConfirmationDialog, OptionsDialog, showDeleteDialog, showErrorDialog } from './dialogs'
import { showHXDialog } from './HXDialog'
import { showDiscardChangesDialog, showNativeDialog } from './NativeDialog'

/**
 * Functions, so that a dialog opens on a press and not when the module loads. The keys become the
 * buttons' labels.
 */
const dialogs: Record<string, () => Promise<unknown>> = {
  Message: () => showHXDialog({ title: 'Thank you for your feedback' }),
  Question: () =>
    showHXDialog({
      title: 'Leave this team?',
      subtitle: 'Lakeside Rowing Club',
      bodyText: 'You can join again with an invitation.',
      acceptText: 'Leave',
      denyText: 'Stay',
    }),
  // Share gives "team" unless the second option is picked first; Cancel gives null, not false,
  // since there are options.
  Choice: () =>
    showHXDialog({
      title: 'Who may see it?',
      options: [
        { title: 'My team', subtitle: 'Everybody in Lakeside Rowing Club', value: 'team' },
        { title: 'Coaches', subtitle: 'Only the coaches of the team', value: 'coaches' },
      ],
      acceptText: 'Share',
      denyText: 'Cancel',
    }),
  Delete: () => showDeleteDialog('workout'),
  // Has no button to refuse: Confirm gives false or true by the chosen option, and dismissing it
  // gives null.
  Series: () => OptionsDialog.show('Delete Repeating Events'),
  Video: () => ConfirmationDialog.show(),
  Error: () => showErrorDialog('Error', 'The team could not be created.'),
  Discard: () => showDiscardChangesDialog(),
  Alert: () =>
    showNativeDialog({
      title: 'Password Reset Link Sent',
      message: 'Please check your email for your password reset link.',
    }),
}

export default function Dialogs() {
  // Holds JSON, so a chosen value appears in quotes, as in "team", and a dismissal as null.
  const [result, setResult] = useState('')
  const [open, setOpen] = useState(false)
  return (
    <Sample name={`Last result: ${result}`}>
      {Object.entries(dialogs).map(([name, show]) => (
        <HXButton
          key={name}
          type="tertiary"
          label={name}
          expand={false}
          height={48}
          onPressed={async () => setResult(JSON.stringify(await show()))}
        />
      ))}
      <HXButton type="tertiary" label="Large" expand={false} height={48} onPressed={() => setOpen(true)} />
      <DesktopDialog
        open={open}
        onClose={() => setOpen(false)}
        title="New Note"
        actions={
          <HXButton
            type="secondary"
            label="Save"
            expand={false}
            height={48}
            onPressed={() => setOpen(false)}
          />
        }
      >
        What a coach wants to remember about this week.
      </DesktopDialog>
    </Sample>
  )
}
