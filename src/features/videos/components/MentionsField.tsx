import { HXTextFieldTitled, type HXTextFieldTitledProps } from '../../../design/fields/HXTextFieldTitled'
import { DrawnMentions } from '../../comments/components/DrawnMentions'
import { Mentions } from '../../comments/components/Mentions'
import type { MentionsController } from '../../comments/components/useMentionsController'
import styles from './MentionsField.module.css'

interface MentionsFieldProps extends Pick<HXTextFieldTitledProps, 'title' | 'hint' | 'maxLength'> {
  controller: MentionsController
  /** Stands between the title and the field. */
  note?: string
}

/** A few lines about a video, in which teammates can be mentioned. */
export const MentionsField = ({ controller, note, ...field }: MentionsFieldProps) => (
  <Mentions controller={controller}>
    <HXTextFieldTitled
      {...field}
      {...controller.inputProps}
      minLines={3}
      maxLines={5}
      value={controller.value.text}
      onChanged={controller.onTyped}
      className={styles.box}
      suffix={<DrawnMentions controller={controller} hint={field.hint} />}
      fieldBuilder={(box) => (
        <>
          {note && <p className={styles.note}>{note}</p>}
          {box}
        </>
      )}
    />
  </Mentions>
)
