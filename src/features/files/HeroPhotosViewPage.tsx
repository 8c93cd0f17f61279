import { type KeyboardEvent, useLayoutEffect, useRef, useState } from 'react'
import { IconButton } from '../../design/buttons/IconButton'
import { BackIcon, CloseIcon, DownloadIcon, ForwardIcon } from '../../design/icons'
import { useWindowSize, WindowSize } from '../../design/windowSize'
import { type ArgsOf, usePage, usePageTitle } from '../../navigation'
import { useAppDispatch } from '../../store/hooks'
import { DraggablePhotoView } from './components/DraggablePhotoView'
import type { HeroPhotosViewRoute } from './filesRoutes'
import styles from './HeroPhotosViewPage.module.css'
import { saveMedia } from './saveMedia'

/** Shows pictures as large as the screen, one beside the other. */
export default function HeroPhotosViewPage({ pictures, index = 0 }: ArgsOf<typeof HeroPhotosViewRoute>) {
  usePageTitle('Photos')
  const { close } = usePage()
  const dispatch = useAppDispatch()
  const isCompact = useWindowSize() === WindowSize.compact
  const row = useRef<HTMLElement>(null)
  const [current, setCurrent] = useState(index)
  const hasNext = current < pictures.length - 1

  useLayoutEffect(() => {
    row.current?.scrollTo({ left: index * row.current.clientWidth, behavior: 'instant' })
    row.current?.focus({ preventScroll: true })
  }, [index])

  const go = (to: number) => row.current?.scrollTo({ left: to * row.current.clientWidth, behavior: 'smooth' })

  function onKeyDown(event: KeyboardEvent) {
    if (event.key !== 'ArrowLeft' && event.key !== 'ArrowRight') return
    event.preventDefault()
    go(event.key === 'ArrowLeft' ? Math.max(0, current - 1) : Math.min(pictures.length - 1, current + 1))
  }

  function save() {
    const url = pictures[current]
    if (url) void dispatch(saveMedia([url]))
  }

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the arrow keys are a second way beside the buttons
    <div className={styles.page} onKeyDown={onKeyDown}>
      <header className={styles.bar}>
        <IconButton className={styles.button} aria-label="Close" onClick={() => close()}>
          <CloseIcon />
        </IconButton>
        <IconButton className={styles.button} aria-label="Save photo" onClick={save}>
          <DownloadIcon />
        </IconButton>
      </header>
      <section
        ref={row}
        aria-label="Photos"
        className={styles.row}
        // biome-ignore lint/a11y/noNoninteractiveTabindex: it scrolls, with the keyboard too
        tabIndex={0}
        onScroll={({ currentTarget: { scrollLeft, clientWidth } }) =>
          setCurrent(Math.round(scrollLeft / clientWidth))
        }
      >
        {pictures.map((address, at) => (
          <div key={address} className={styles.photo}>
            <DraggablePhotoView
              address={address}
              alt={`Photo ${at + 1} of ${pictures.length}`}
              onClose={close}
            />
          </div>
        ))}
      </section>
      {!isCompact && pictures.length > 1 && (
        <>
          <ArrowButton isForward={false} isEnabled={current > 0} onPressed={() => go(current - 1)} />
          <ArrowButton isForward isEnabled={hasNext} onPressed={() => go(current + 1)} />
        </>
      )}
    </div>
  )
}

interface ArrowButtonProps {
  isForward: boolean
  isEnabled: boolean
  onPressed: () => void
}

const ArrowButton = ({ isForward, isEnabled, onPressed }: ArrowButtonProps) => (
  <IconButton
    className={`${styles.arrow} ${isForward ? styles.forward : styles.back}`}
    aria-label={isForward ? 'Next photo' : 'Previous photo'}
    // The button keeps the focus at the last photo, so that the arrow keys still work.
    aria-disabled={!isEnabled}
    onClick={isEnabled ? onPressed : undefined}
  >
    {isForward ? <ForwardIcon /> : <BackIcon />}
  </IconButton>
)
