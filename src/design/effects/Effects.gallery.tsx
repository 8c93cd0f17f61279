/*
 * Shows the effects with sample content: confetti, texts that are cut or fit, and the moving
 * border of a button.
 */
import { useState } from 'react'
import { HXButton } from '../buttons/HXButton'
import { Sample } from '../gallery/Sample'
import { AIBorder } from './AIBorder'
import { ExpandableText } from './ExpandableText'
import { HXConfetti } from './HXConfetti'
import { LongText } from './LongText'

/**
 * HXButton is disabled without a handler, so the border's sample hands it one that does nothing.
 */
const nothing = () => {}
const long =
  'Three times twenty minutes at a steady pace, with two minutes of rest in between. Keep the rate at eighteen and think of long, calm strokes. '

export default function Effects() {
  // Starts and ends the confetti. A press sets it, and the end of the burst sets it back, so that
  // the next press starts another. A press in between stops the burst early, without `onComplete`.
  const [celebrating, setCelebrating] = useState(false)
  return (
    <>
      <Sample name="Confetti">
        <HXConfetti
          trigger={celebrating}
          maxPower={20}
          angleFrom={Math.PI / 12}
          angleTo={-1}
          onComplete={() => setCelebrating(false)}
        />
        <HXButton
          type="primary"
          label="Celebrate"
          expand={false}
          onPressed={() => setCelebrating(!celebrating)}
        />
      </Sample>
      <Sample name="The rest at the end of the last line; a text that fits" width={360}>
        <ExpandableText text={long.repeat(4)} />
        <ExpandableText text="Well done!" />
      </Sample>
      <Sample name="Posts" width={360}>
        <LongText compact>{long.repeat(3)}</LongText>
        <LongText>{long}</LongText>
      </Sample>
      <Sample name="Border that moves" width={360}>
        <HXButton
          type="tertiary"
          label="Create your Schedule"
          backgroundPainter={<AIBorder />}
          onPressed={nothing}
        />
      </Sample>
    </>
  )
}
