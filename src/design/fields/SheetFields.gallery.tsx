import { useRef, useState } from 'react'
import { now } from '../../lib/now'
import { Sample } from '../gallery/Sample'
import { RowingIcon } from '../icons'
import type { FieldHandle } from './fieldSteps'
import { HXDateTimeField } from './HXDateTimeField'
import { HXFocusSheetField } from './HXFocusSheetField'
import { HXTextFieldTitled } from './HXTextFieldTitled'
import { HXTimeField } from './HXTimeField'
import { HXTimeOfDayField } from './HXTimeOfDayField'

const boats = ['Single', 'Double', 'Quad', 'Eight']

export default function SheetFields() {
  const [time, setTime] = useState(3725.5)
  const [rest, setRest] = useState(0)
  const [start, setStart] = useState(now)
  const [boat, setBoat] = useState('Eight')
  const [name, setName] = useState('')
  const timeField = useRef<FieldHandle>(null)
  const restField = useRef<FieldHandle>(null)
  return (
    <>
      <Sample name="A form whose arrows lead from field to field" width={360}>
        <form style={{ display: 'grid', gap: 16, width: '100%' }}>
          <HXTextFieldTitled title="Name" value={name} onChanged={setName} />
          <HXTimeField
            ref={timeField}
            value={time}
            onChanged={setTime}
            workoutType="intervalsDistance"
            onNext={() => restField.current?.focus()}
          />
          <HXTimeField
            ref={restField}
            isRest
            value={rest}
            onChanged={setRest}
            workoutType="intervalsDistance"
            onPrevious={() => timeField.current?.focus()}
          />
          <HXDateTimeField title="Date & Time" type="dateTime" value={start} onChanged={setStart} />
          <HXDateTimeField title="Date" type="date" value={start} onChanged={setStart} />
          <HXTimeOfDayField title="Starts" value={start} onChanged={setStart} />
        </form>
      </Sample>
      <Sample name="A choice in a full sheet, a lock, an error" width={360}>
        <HXFocusSheetField
          title="Boat"
          label={boat}
          prefix={<RowingIcon />}
          sheetTitle="Boat"
          fullHeight
          sheetBody={(close) =>
            boats.map((option) => (
              <button
                key={option}
                type="button"
                style={{ display: 'block', width: '100%', padding: 16 }}
                onClick={() => {
                  setBoat(option)
                  close()
                }}
              >
                {option}
              </button>
            ))
          }
        />
        <HXFocusSheetField title="Crew" label="Varsity Eight" enabled={false} />
        <HXFocusSheetField
          title="Post To"
          hasError
          content={
            <span style={{ color: 'var(--hx-color-error)' }}>At least one group must be selected</span>
          }
          sheetBody={() => <p style={{ padding: 24 }}>Lakeside Rowing</p>}
        />
      </Sample>
    </>
  )
}
