import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { HXButton } from '../../../design/buttons/HXButton'
import { HXTextField } from '../../../design/fields/HXTextField'
import { CheckIcon, DeleteIcon } from '../../../design/icons'
import { HXColors } from '../../../design/theme/tokens'
import { saveToTheEnd } from '../../outbox/saveToTheEnd'
import { type Squad, type SquadChange, SquadColor } from '../squad'
import styles from './OverlayEditSquadMenu.module.css'
import type { SquadEdits } from './squadEdits'

interface OverlayEditSquadMenuProps {
  squad: Squad
  edits: Pick<SquadEdits, 'updateSquad' | 'deleteSquad'>
  onDeleted: () => void
}

/** Renames, colours and deletes a squad, each at once. */
export function OverlayEditSquadMenu({ squad, edits, onDeleted }: OverlayEditSquadMenuProps) {
  const [name, setName] = useState(squad.name)
  const before = useRef(name)
  const [isDeleting, setIsDeleting] = useState(false)
  // The menu may be closed before it is saved.
  const update = (info: SquadChange['info']) =>
    void saveToTheEnd('The squad could not be saved', () => edits.updateSquad({ before: squad, info }))

  const rename = useEffectEvent(() => {
    const wanted = name.trim()
    // An unchanged name isn't saved: somebody else may have renamed the squad.
    if (!wanted || wanted === before.current || isDeleting) return
    before.current = wanted
    update({ name: wanted })
  })
  // biome-ignore lint/correctness/useExhaustiveDependencies: every letter begins the pause anew
  useEffect(() => {
    const pause = setTimeout(rename, 300)
    return () => clearTimeout(pause)
  }, [name])
  // The name is saved, too, when the menu closes right after it was typed.
  useEffect(() => () => rename(), [])

  async function remove() {
    setIsDeleting(true)
    await edits.deleteSquad(squad.id).then(onDeleted, () => setIsDeleting(false))
  }

  return (
    <div className={styles.menu}>
      <h2 className={styles.label}>Name</h2>
      <HXTextField
        aria-label="Name"
        hint="Squad name"
        value={name}
        onChanged={setName}
        validator={(text) => (text.trim() ? undefined : 'Squad name is required')}
        autovalidateMode="onUserInteraction"
      />
      <h2 className={styles.label}>Color</h2>
      <div className={styles.colors}>
        {Object.entries(SquadColor).map(([color, hex]) => (
          <button
            key={hex}
            type="button"
            aria-label={color.replace(/[A-Z]/, ' $&').toLowerCase()}
            aria-pressed={squad.color === hex}
            className={styles.color}
            style={{ backgroundColor: `#${hex}` }}
            onClick={() => squad.color !== hex && update({ color: hex })}
          >
            {squad.color === hex && <CheckIcon />}
          </button>
        ))}
      </div>
      <HXButton
        type="tertiary"
        label="Delete Squad"
        leadingIcon={DeleteIcon}
        textColor={HXColors.error}
        height={40}
        isLoading={isDeleting}
        onPressed={remove}
      />
    </div>
  )
}
