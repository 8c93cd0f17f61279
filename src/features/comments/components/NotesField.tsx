import type { CSSProperties } from 'react'
import { HXTextFieldTitled, type HXTextFieldTitledProps } from '../../../design/fields/HXTextFieldTitled'
import { DrawnMentions } from './DrawnMentions'
import { Mentions } from './Mentions'
import styles from './NotesField.module.css'
import type { MentionsController } from './useMentionsController'

interface NotesFieldProps
  extends Pick<HXTextFieldTitledProps, 'title' | 'hint' | 'minLines' | 'maxLines' | 'enabled'> {
  controller: MentionsController
}

/** Notes of a workout, an event or a video, in which teammates can be mentioned. */
export function NotesField(props: NotesFieldProps) {
  const { controller, title = 'Notes', minLines = 1, maxLines = 1, ...field } = props
  // The field has room for two lines at least, since notes may have several.
  const lines = Math.max(minLines, maxLines, 2)
  return (
    <div className={styles.notes} style={{ '--min-lines': minLines, '--max-lines': lines } as CSSProperties}>
      <Mentions controller={controller}>
        <HXTextFieldTitled
          {...field}
          {...controller.inputProps}
          title={title}
          isOptional
          minLines={minLines}
          maxLines={lines}
          maxLength={4000}
          value={controller.value.text}
          onChanged={controller.onTyped}
          className={styles.box}
          suffix={<DrawnMentions controller={controller} hint={field.hint} />}
        />
      </Mentions>
    </div>
  )
}
