/*
 * Asks in a dialog why something is reported and gives the answer as a text. The dialog keeps what
 * is typed in its own state and hands the result to onClose. Closing it without a result ends up
 * as an empty text, which callers take as a decision not to report.
 */
import Button from '@mui/material/Button'
import { useId, useState } from 'react'
import { DialogFrame } from '../../design/dialogs/DialogFrame'
import { HXTextField } from '../../design/fields/HXTextField'
import { type Presented, present } from '../../design/present'
import styles from './ReportDialog.module.css'

const explanation = `Inappropriate language, inappropriate photo, offensive behavior, etc. 

Coaches will be notified with your name, the content reported, and the reason you provide.`

function ReportDialog({ open, onClose, onGone }: Presented<string>) {
  // Undefined until something is typed, which differs from a text that was emptied again.
  // Untouched submits "-", blanks alone do too, " Rude " submits "Rude", and an emptied field
  // submits "", which sends no report.
  const [reason, setReason] = useState<string>()
  const titleId = useId()
  // Links the note below to the field, so that screen readers read it out as its description.
  const noteId = useId()
  return (
    <DialogFrame
      open={open}
      onClose={() => onClose()}
      onGone={onGone}
      labelledBy={titleId}
      isForm={Boolean(reason)}
    >
      <h2 id={titleId} className={styles.title}>
        Why are you reporting this?
      </h2>
      <div className={styles.content}>
        <HXTextField
          autoFocus
          aria-labelledby={titleId}
          aria-describedby={noteId}
          autoCapitalize="sentences"
          minLines={2}
          maxLines={5}
          enterKeyHint="enter"
          value={reason ?? ''}
          onChanged={setReason}
        />
        <p id={noteId} className={styles.note}>
          {explanation}
        </p>
      </div>
      <div className={styles.actions}>
        <Button onClick={() => onClose()}>Cancel</Button>
        {/* A report needs no reason, but one that was written and deleted again calls it off. */}
        <Button color="error" onClick={() => onClose(reason === '' ? '' : reason?.trim() || '-')}>
          Submit report
        </Button>
      </div>
    </DialogFrame>
  )
}

/** Asks why something is reported; empty when it isn't after all. */
export const showReportDialog = async (): Promise<string> =>
  (await present<string>((view) => <ReportDialog {...view} />)) ?? ''
