import Chip from '@mui/material/Chip'
import { type FormEvent, useState } from 'react'
import { HXButton } from '../../../design/buttons/HXButton'
import { HXTextFieldTitled } from '../../../design/fields/HXTextFieldTitled'
import { AddIcon } from '../../../design/icons'
import { useAppSelector } from '../../../store/hooks'
import { selectGroupSport } from '../../groups/groupsSelectors'
import { type BoatType, boatTypes } from '../lineup'
import styles from './CreateLineupsCard.module.css'

interface CreateLineupsCardProps {
  /** Whether the last one is still on its way. */
  isSaving: boolean
  onCreate: (name: string, boatType: BoatType | undefined) => void
}

/** Adds a line-up to the board. */
export function CreateLineupsCard({ isSaving, onCreate }: CreateLineupsCardProps) {
  const isRowing = useAppSelector(selectGroupSport) === 'rowing'
  const [name, setName] = useState('')
  const [chosen, setChosen] = useState<BoatType | undefined>('eightSweep')

  function create(event: FormEvent) {
    event.preventDefault()
    if (isSaving) return
    onCreate(name, isRowing ? chosen : undefined)
    setName('')
    if (document.activeElement instanceof HTMLInputElement) document.activeElement.blur()
  }

  return (
    <form className={styles.card} onSubmit={create}>
      <h2 className={styles.title}>Create New Lineup</h2>
      <div className={styles.field}>
        <HXTextFieldTitled
          value={name}
          onChanged={setName}
          hint="Enter Lineup Name"
          aria-label="Lineup Name"
          autoCapitalize="sentences"
          autoComplete="off"
          enterKeyHint="done"
        />
      </div>
      {isRowing && (
        <fieldset className={styles.boats}>
          <legend className={styles.legend}>Select a boat type (optional)</legend>
          <div className={styles.chips}>
            {(Object.keys(boatTypes) as BoatType[]).map((boatType) => (
              <Chip
                key={boatType}
                label={boatTypes[boatType]}
                color={boatType === chosen ? 'primary' : 'default'}
                aria-pressed={boatType === chosen}
                onClick={() => setChosen(boatType === chosen ? undefined : boatType)}
              />
            ))}
          </div>
        </fieldset>
      )}
      <div className={styles.button}>
        <HXButton
          type="secondary"
          height={48}
          label="Add Lineup"
          leadingIcon={AddIcon}
          submits
          isLoading={isSaving}
        />
      </div>
    </form>
  )
}
