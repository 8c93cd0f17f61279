import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { HXButton } from '../../../design/buttons/HXButton'
import { HXTextField } from '../../../design/fields/HXTextField'
import { CheckIcon, DeleteIcon } from '../../../design/icons'
import { HXColors } from '../../../design/theme/tokens'
import { useAppDispatch } from '../../../store/hooks'
import { EnqueueOperation, newSubmission } from '../../outbox/outboxOperations'
import { type Squad, SquadColor } from '../squad'
import { DeleteSquad } from '../squadsOperations'
import styles from './OverlayEditSquadMenu.module.css'

interface OverlayEditSquadMenuProps {
  squad: Squad
  onDeleted: () => void
}

/** Renames, colours and deletes a squad, each at once. */
export function OverlayEditSquadMenu({ squad, onDeleted }: OverlayEditSquadMenuProps) {
  const dispatch = useAppDispatch()
  const [name, setName] = useState(squad.name)
  const before = useRef(name)
  const [isDeleting, setIsDeleting] = useState(false)

  // It goes on when the menu is closed.
  function update(known: Squad, info: Partial<Pick<Squad, 'name' | 'color'>>) {
    const { id: parentId, groupId, name, color } = known
    const changed = { groupId, name, color, ...info, before: known }
    const given = { parent: 'squad', type: 'update', parentId, groupId, info: changed, files: [] } as const
    void dispatch(EnqueueOperation({ submission: newSubmission(given) }))
  }

  const rename = useEffectEvent(() => {
    const wanted = name.trim()
    // An unchanged name isn't saved: somebody else may have renamed the squad.
    if (!wanted || wanted === before.current || isDeleting) return
    // The last name may still be on its way.
    update({ ...squad, name: before.current }, { name: wanted })
    before.current = wanted
  })
  // Debounced: every letter begins the pause anew.
  // biome-ignore lint/correctness/useExhaustiveDependencies: the name is what starts it
  useEffect(() => {
    const pause = setTimeout(rename, 300)
    return () => clearTimeout(pause)
  }, [name])
  // The name is saved, too, when the menu closes right after it was typed.
  useEffect(() => () => rename(), [])

  async function remove() {
    setIsDeleting(true)
    const result = await dispatch(DeleteSquad({ squadId: squad.id }))
    if (DeleteSquad.fulfilled.match(result)) onDeleted()
    else setIsDeleting(false)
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
            onClick={() => squad.color !== hex && update(squad, { color: hex })}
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
