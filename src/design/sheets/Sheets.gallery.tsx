/*
 * Sample page with a button for each kind of sheet. A press opens the sheet, waits for its promise
 * and writes the result into the sample's name.
 */
import { useState } from 'react'
import { HXButton } from '../buttons/HXButton'
import { Sample } from '../gallery/Sample'
import { CopyIcon, DeleteIcon, EditIcon } from '../icons'
import { showHXBottomSheet } from './HXBottomSheet'
import { HXOptionsModal } from './HXOptionsModal'
import styles from './Sheets.gallery.module.css'
import { showToolTipBottomSheet } from './ToolTipBottomSheet'

/**
 * Functions, so that nothing opens before a press. The keys become the button labels, in this
 * order.
 */
const sheets: Record<string, () => Promise<unknown>> = {
  // Cancel or a dismissal gives null here, which the page shows as the text null.
  Options: () =>
    HXOptionsModal.show('Workout', [
      { title: 'Edit', icon: EditIcon },
      { title: 'Copy', icon: CopyIcon },
      { title: 'Delete', icon: DeleteIcon, isDestructive: true },
    ]),
  Explanation: () =>
    showToolTipBottomSheet(
      'Roles',
      '**Roles** set levels of edit and view access for team members.\n\nRoles include:\n1. **Athlete** - view and edit their own info\n2. **Coach** - edit the whole team',
    ),
  'Small sheet': () =>
    showHXBottomSheet<string>({ label: 'Download', topRadius: 12 }, (close) => (
      <div style={{ padding: '8px 16px 24px' }}>
        <HXButton type="secondary" label="Download" onPressed={() => close('downloaded')} />
      </div>
    )),
  'Full sheet': () =>
    showHXBottomSheet<string>({ title: 'Choose an athlete', size: 'full' }, (close) => (
      <div style={{ padding: '0 16px' }}>
        {Array.from({ length: 40 }, (_, row) => `Athlete ${row + 1}`).map((name) => (
          <button key={name} type="button" className={styles.row} onClick={() => close(name)}>
            {name}
          </button>
        ))}
      </div>
    )),
}

export default function Sheets() {
  // Empty until a sheet has closed. Results are kept as JSON, so a string shows with its quotes:
  // choosing the third row of the full sheet gives "Athlete 3".
  const [result, setResult] = useState('')
  return (
    <Sample name={`Last result: ${result}`}>
      {Object.entries(sheets).map(([name, show]) => (
        <HXButton
          key={name}
          type="tertiary"
          label={name}
          expand={false}
          height={48}
          onPressed={async () => setResult(JSON.stringify(await show()))}
        />
      ))}
    </Sample>
  )
}
