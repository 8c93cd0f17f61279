import { useState } from 'react'
import { HXButton } from '../buttons/HXButton'
import { Sample } from '../gallery/Sample'
import { AddIcon, CalendarIcon } from '../icons'
import { HXDropdownMenu } from './HXDropdownMenu'

const sizes = ['Extra Small', 'Small', 'Medium', 'Large', 'Extra Large', 'XXL'].map((label) => ({
  value: label,
  label,
}))
const units = [
  { value: 'm', label: 'm' },
  { value: 'km', label: 'km' },
]
const teams = ['Lakeside Rowing', 'Harbour Juniors'].map((label) => ({
  value: label,
  label,
  labelView: <strong>{label}</strong>,
}))

export default function Dropdowns() {
  const [size, setSize] = useState<string>()
  const [unit, setUnit] = useState('km')
  const [team, setTeam] = useState('Lakeside Rowing')
  return (
    <>
      <Sample name="Titled, with an explanation" width={360}>
        <HXDropdownMenu
          title="T-Shirt Size"
          infoTitle="T-shirt size"
          infoText="Your team orders its **kit** in these sizes."
          hint="Select T-Shirt Size"
          width="100%"
          entries={sizes}
          value={size}
          onSelected={setSize}
        />
      </Sample>
      <Sample name="As wide as its entries, 200 wide, disabled">
        <HXDropdownMenu label="Unit" entries={units} value={unit} onSelected={setUnit} />
        <HXDropdownMenu
          label="Size"
          entries={sizes}
          value={size}
          onSelected={setSize}
          hint="Size"
          width={200}
        />
        <HXDropdownMenu label="Split" entries={units} value="m" onSelected={setUnit} enabled={false} />
      </Sample>
      <Sample name="Own views, header, footer and icon" width={360}>
        <HXDropdownMenu
          label="Team"
          width="100%"
          leadingIcon={CalendarIcon}
          showSelectedEntryView
          entries={teams}
          value={team}
          onSelected={setTeam}
          menuHeader={<p style={{ padding: '12px 12px 0' }}>Switch Team</p>}
          menuFooter={(close) => (
            <div style={{ padding: 12 }}>
              <HXButton type="outline" label="Add a team" icon={AddIcon} height={48} onPressed={close} />
            </div>
          )}
        />
      </Sample>
    </>
  )
}
