/*
 * Sample page with four pill menus that differ in what may be chosen: several positions, one squad
 * that can be added to, one role in a field, and a disabled menu. The page holds the selections as
 * arrays of values and hands each menu its array with the setter, so a choice goes up through
 * onChanged and comes back as selectedValues. The same builder draws the chosen entries in all
 * four.
 */
import { useState } from 'react'
import { HXButton } from '../buttons/HXButton'
import { Sample } from '../gallery/Sample'
import { HXPalette } from '../theme/tokens'
import { OverlayPillMenu } from './OverlayPillMenu'
import { PillEntry } from './PillEntry'
import type { OverlayPillMenuEntry } from './pills'

const { primary, orange, teal, purple } = HXPalette
/**
 * The label doubles as the value, so selections here are plain strings and two entries of one list
 * need different labels.
 */
const pill = (label: string, backgroundColor: string, textColor = '#fff') => ({
  value: label,
  label,
  backgroundColor,
  textColor,
  iconColor: textColor,
})
const positions = [
  pill('Port', primary[100], primary[900]),
  pill('Starboard', teal[100], teal[900]),
  pill('Sculling', orange[100], orange[900]),
  pill('Coxswain', purple[100], purple[900]),
  pill('Bow Steer', primary[200], primary[900]),
]

/**
 * The minimum height keeps the cell 24 pixels tall when nothing is selected. Labels serve as keys,
 * so they must differ within a selection.
 */
const pills = (selected: readonly OverlayPillMenuEntry<string>[]) => (
  <span style={{ display: 'flex', flexWrap: 'wrap', gap: 4, minHeight: 24 }}>
    {selected.map((entry) => (
      <PillEntry key={entry.label} entry={entry} />
    ))}
  </span>
)
const box = { width: 200, padding: '6px 9px', background: '#fff', border: '1px solid #ccc' }

export default function PillMenus() {
  const [chosen, setChosen] = useState<readonly string[]>(['Port'])
  // The list is state, unlike positions, because onCreate appends to it.
  const [squads, setSquads] = useState([pill('Varsity', purple[600]), pill('Novice', orange[800])])
  const [squad, setSquad] = useState<readonly string[]>(['Varsity'])
  // Shared by the last two menus: a role chosen in the first also shows in the disabled one.
  const [role, setRole] = useState<readonly string[]>(['Port'])
  return (
    <>
      <Sample name="Several positions, in a cell">
        <div style={box}>
          <OverlayPillMenu
            label="Positions"
            entries={positions}
            selectedValues={chosen}
            onChanged={setChosen}
            multiSelect
            allowDeselect
            searchHint="Find a position"
            builder={pills}
          />
        </div>
      </Sample>
      <Sample name="One squad, or a new one; each has its own menu">
        <div style={box}>
          <OverlayPillMenu
            label="Squad"
            entries={squads}
            selectedValues={squad}
            onChanged={setSquad}
            allowDeselect
            closeOnSelect
            searchHint="Find or add a squad"
            createLabel="Add squad"
            createColor={teal[700]}
            onCreate={async (name) => {
              await new Promise((done) => setTimeout(done, 1000))
              // Builds on the latest list, so a squad added during the one-second wait is kept.
              // The new entry's value is its name; the selection isn't touched here.
              setSquads((before) => [...before, pill(name, teal[700])])
            }}
            entryMenuBuilder={(name, close) => (
              <div style={{ ...box, display: 'grid', gap: 8 }}>
                {name}
                <HXButton type="outline" label="Done" height={40} onPressed={close} />
              </div>
            )}
            builder={pills}
          />
        </div>
      </Sample>
      <Sample name="In a form; not to be changed" width={360}>
        <div style={{ ...box, width: '100%' }}>
          <OverlayPillMenu
            label="Role"
            entries={positions}
            selectedValues={role}
            onChanged={setRole}
            isField
            builder={pills}
          />
        </div>
        <div style={box}>
          <OverlayPillMenu
            label="Fixed"
            entries={positions}
            selectedValues={role}
            onChanged={setRole}
            enabled={false}
            builder={pills}
          />
        </div>
      </Sample>
    </>
  )
}
