import type { ReactNode } from 'react'
import { HXTextFieldTitled } from '../../../design/fields/HXTextFieldTitled'
import { HXDropdownMenu } from '../../../design/menus/HXDropdownMenu'
import { type GroupInfo, type GroupSport, groupSports } from '../group'
import styles from './GroupConfig.module.css'

interface GroupConfigProps {
  info: GroupInfo
  /** Gets the one field that was edited. */
  onChanged: (edited: GroupInfo) => void
  /** The team's picture, with the way to another one. */
  picture: ReactNode
  /** An existing team can be described too. */
  isEditing?: boolean
}

const sports = Object.entries(groupSports).map(([sport, { label }]) => ({
  value: sport as GroupSport,
  label,
}))

/** The form of a team, for founding one and for its settings. */
export function GroupConfig({ info, onChanged, picture, isEditing }: GroupConfigProps) {
  return (
    <div className={styles.form}>
      <div className={styles.picture}>{picture}</div>
      <HXTextFieldTitled
        title="Team Name"
        hint="Enter your team's name"
        autoCapitalize="sentences"
        value={info.name ?? ''}
        onChanged={(name) => onChanged({ name })}
      />
      <HXDropdownMenu
        title="What's your sport?"
        hint="Select one"
        width="100%"
        entries={sports}
        value={info.sport}
        onSelected={(sport) => onChanged({ sport })}
      />
      {isEditing && (
        <HXTextFieldTitled
          title="Description"
          isOptional
          hint="Add a description for your team"
          autoCapitalize="sentences"
          minLines={4}
          maxLines={10}
          value={info.description ?? ''}
          onChanged={(description) => onChanged({ description })}
        />
      )}
    </div>
  )
}
