import {
  type ReactNode,
  useEffect,
  useId,
  useImperativeHandle,
  useLayoutEffect,
  useRef,
  useState,
} from 'react'
import { ExpandIcon, LockIcon } from '../icons'
import { HXBottomSheet } from '../sheets/HXBottomSheet'
import { useWindowSize } from '../windowSize'
import { FieldTitle } from './FieldTitle'
import type { FieldSteps } from './fieldSteps'
import styles from './HXFocusSheetField.module.css'
import { KeyboardHeader } from './KeyboardHeader'

export interface HXFocusSheetFieldProps extends FieldSteps {
  title?: string | undefined
  /** The text in the field: what was chosen. */
  label?: string | undefined
  /** Shown while there is no text. */
  hint?: string | undefined
  /** Shown in place of a text; nothing in it can be pressed. */
  content?: ReactNode
  prefix?: ReactNode
  /** A field that can't be opened shows a lock. */
  enabled?: boolean | undefined
  hasError?: boolean | undefined
  /** The editor. */
  sheetBody?: ((close: () => void) => ReactNode) | undefined
  sheetTitle?: string | undefined
  /** Otherwise the form stays in plain sight above the sheet. */
  fullHeight?: boolean | undefined
  /** Runs in place of the sheet. */
  customAction?: (() => Promise<unknown>) | undefined
  onClosed?: (() => void) | undefined
}

/**
 * A field whose value is edited in a sheet. It opens when it is pressed and when its form moves on to it; Tab only
 * stops at it, and so does the focus that comes back from the sheet.
 */
export function HXFocusSheetField(props: HXFocusSheetFieldProps) {
  const { title, label, hint, content, prefix, enabled = true, hasError, onClosed } = props
  const { sheetBody, sheetTitle, fullHeight, customAction, onPrevious, onNext, ref } = props
  const id = useId()
  const field = useRef<HTMLButtonElement>(null)
  const [sheetOpen, setSheetOpen] = useState(false)
  const [panel, setPanel] = useState<{ left: number; width: number }>()
  const isWide = useWindowSize().isBiggerThanCompact
  const moveOn = useRef<() => void>(undefined)
  // From field to field the sheet stays where it is, as a keyboard does: only what is in it changes.
  const [isStep, setStep] = useState(false)

  async function open(byStep = false) {
    if (!enabled || sheetOpen) return
    field.current?.focus({ preventScroll: true })
    setStep(byStep)
    setSheetOpen(true)
    if (!customAction) return
    try {
      await customAction()
    } finally {
      setSheetOpen(false)
    }
    onClosed?.()
  }
  useImperativeHandle(ref, () => ({ focus: () => open(true) }))
  // The panel moves when somebody turns their tablet.
  useLayoutEffect(() => {
    if (!sheetOpen) return
    const follow = () => setPanel(field.current?.closest('[data-panel]')?.getBoundingClientRect())
    follow()
    window.addEventListener('resize', follow)
    return () => window.removeEventListener('resize', follow)
  }, [sheetOpen])
  // Not behind the sheet.
  const isCovered = sheetOpen && !customAction && !fullHeight
  useEffect(() => {
    if (isCovered) field.current?.scrollIntoView({ block: 'nearest', behavior: 'smooth' })
  }, [isCovered])

  function close(byStep = false) {
    if (!sheetOpen) return
    setStep(byStep)
    setSheetOpen(false)
    onClosed?.()
  }
  const closeAnd = (move: (() => void) | undefined) =>
    move &&
    (() => {
      moveOn.current = move
      close(true)
    })

  const Arrow = enabled ? ExpandIcon : LockIcon
  return (
    <div className={styles.titled}>
      {title && <FieldTitle title={title} id={`${id}-title`} htmlFor={id} />}
      <button
        ref={field}
        type="button"
        data-field=""
        id={id}
        className={`${styles.field} ${hasError ? styles.wrong : ''} ${isCovered ? styles.raised : ''}`}
        disabled={!enabled}
        aria-labelledby={`${id}-title ${id}-value`}
        aria-haspopup="dialog"
        aria-expanded={sheetOpen}
        // The form itself presses it when it moves on.
        onClick={({ isTrusted }) => open(!isTrusted)}
      >
        {prefix && <span className={styles.prefix}>{prefix}</span>}
        <span id={`${id}-value`} className={content ? styles.content : styles.text} data-hint={hint}>
          {content ?? label}
        </span>
        <Arrow className={styles.arrow} />
      </button>
      {sheetBody && !customAction && (
        <HXBottomSheet
          open={sheetOpen}
          onClose={() => close()}
          isStill={isStep}
          onGone={() => {
            // Another tap may have taken it away meanwhile.
            if (moveOn.current) field.current?.focus({ preventScroll: true })
            moveOn.current?.()
            moveOn.current = undefined
          }}
          label={sheetTitle ?? title ?? hint}
          size={fullHeight ? 'full' : 'editor'}
          panel={isWide ? panel : undefined}
          dragHandle={false}
          header={
            <KeyboardHeader
              title={sheetTitle}
              onPrevious={closeAnd(onPrevious)}
              onNext={closeAnd(onNext)}
              onDone={() => close()}
            />
          }
        >
          {sheetBody(() => close())}
        </HXBottomSheet>
      )}
    </div>
  )
}
