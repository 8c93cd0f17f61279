/*
 * Gallery page that shows the buttons side by side by type, state, size and purpose. Most samples
 * get a handler that does nothing, since only their look matters; the switches and the round
 * action button are wired to local state so that their changes can be tried out. Samples with a
 * width of 360 show how the wide buttons and tiles fill a narrow column.
 */
import { useState } from 'react'
import { Sample } from '../gallery/Sample'
import { AddIcon, EventIcon, ForwardIcon, InviteIcon, WorkoutIcon } from '../icons'
import { HXColors } from '../theme/tokens'
import { ActionButton } from './ActionButton'
import { AnimatedActionButton } from './AnimatedActionButton'
import { DottedBorderButton } from './DottedBorderButton'
import { HXAddMediaButton } from './HXAddMediaButton'
import { HXBackButton } from './HXBackButton'
import { HXButton, type HXButtonType } from './HXButton'
import { HXSwitch } from './HXSwitch'
import { RemoveButton } from './RemoveButton'

/**
 * Each entry is both the type and the label of its button. The annotation rejects a name outside
 * `HXButtonType`, but a type added to that union later doesn't appear here until it is listed.
 */
const types: HXButtonType[] = ['primary', 'secondary', 'tertiary', 'text', 'success', 'outline', 'danger']
const nothing = () => {}

export default function Buttons() {
  // Two switches share this value, the second one inverted both when it is read and when it is
  // written. Turning "Silence" on passes true, stores false, and so turns "Notifications" off.
  const [on, setOn] = useState(true)
  // Drives the round button, which shows a cross and reports itself as expanded while this is
  // true. Its label stays "Post" in both states.
  const [open, setOpen] = useState(false)
  return (
    <>
      <Sample name="Types">
        {types.map((type) => (
          <HXButton key={type} type={type} label={type} expand={false} onPressed={nothing} />
        ))}
      </Sample>
      <Sample name="Disabled, loading, with icons, 48 high">
        <HXButton type="secondary" label="Disabled" expand={false} />
        <HXButton type="secondary" label="Save" expand={false} isLoading onPressed={nothing} />
        <HXButton type="tertiary" label="Invite" icon={InviteIcon} expand={false} onPressed={nothing} />
        <HXButton type="primary" label="Next" trailingIcon={ForwardIcon} expand={false} onPressed={nothing} />
        <HXButton
          type="secondary"
          label="Add"
          icon={AddIcon}
          expand={false}
          height={48}
          onPressed={nothing}
        />
        <HXButton
          type="tertiary"
          icon={AddIcon}
          ariaLabel="Add"
          expand={false}
          height={48}
          onPressed={nothing}
        />
      </Sample>
      <Sample name="As wide as there is room" width={360}>
        <HXButton type="primary" label="Create Account" onPressed={nothing} />
        <HXButton type="outline" label="I already have an account" onPressed={nothing} />
      </Sample>
      <Sample name="Actions" width={360}>
        <div style={{ width: '100%' }}>
          <ActionButton
            label="Workout"
            icon={WorkoutIcon}
            color={HXColors.background}
            spacing={4}
            onPressed={nothing}
          />
          <ActionButton
            label="Event"
            icon={EventIcon}
            color={HXColors.primary}
            spacing={4}
            onPressed={nothing}
          />
        </div>
        <AnimatedActionButton open={open} onPressed={() => setOpen(!open)} label="Post" />
        <HXBackButton onPressed={nothing} />
      </Sample>
      <Sample name="Empty places" width={360}>
        <DottedBorderButton label="Assign Workout" onTap={nothing} />
        <HXAddMediaButton mediaType="picture" width={160} height={120} onTap={nothing} />
        <HXAddMediaButton mediaType="video" width={160} height={120} onTap={nothing} />
      </Sample>
      <Sample name="Small ones">
        <HXSwitch value={on} onChanged={setOn} label="Notifications" />
        <HXSwitch value={!on} onChanged={(value) => setOn(!value)} label="Silence" />
        <HXSwitch value disabled onChanged={nothing} label="Always on" />
        <RemoveButton onPressed={nothing} />
      </Sample>
    </>
  )
}
