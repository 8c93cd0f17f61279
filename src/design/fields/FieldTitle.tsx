import type { SvgIconComponent } from '@mui/icons-material'
import { HXOverlayButton } from '../overlays/HXOverlayButton'
import styles from './FieldTitle.module.css'

export interface FieldTitleTexts {
  readonly title?: string | undefined
  readonly titleIcon?: SvgIconComponent | undefined
  readonly isOptional?: boolean | undefined
  /** Explains the field, in Markdown of ours, at the press of a button. */
  readonly infoText?: string | undefined
  /** Stands over the explanation, in place of the title. */
  readonly infoTitle?: string | undefined
}

interface FieldTitleProps extends FieldTitleTexts {
  /** By which a field that is no text field finds its name. */
  id?: string
  /** The field's id. */
  htmlFor?: string
}

/** What stands above a field. */
export function FieldTitle(props: FieldTitleProps) {
  const { title = '', titleIcon: Icon, isOptional, infoText, infoTitle = title, id, htmlFor } = props
  const Text = htmlFor ? 'label' : 'span'
  return (
    <div className={styles.title}>
      {Icon && <Icon />}
      <Text id={id} htmlFor={htmlFor}>
        {title}
        {isOptional && <span className={styles.optional}> (Optional)</span>}
      </Text>
      {infoText && <HXOverlayButton title={infoTitle} text={infoText} alignLeft iconSize={20} />}
    </div>
  )
}
