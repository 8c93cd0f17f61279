import Tab from '@mui/material/Tab'
import Tabs from '@mui/material/Tabs'
import { useEffect, useRef, useState } from 'react'
import { HXTextField } from '../../../design/fields/HXTextField'
import { SearchIcon } from '../../../design/icons'
import { HXEmptyState } from '../../../design/views/HXEmptyState'
import { HXFailedState } from '../../../design/views/HXFailedState'
import { HXLoadingIndicator } from '../../../design/views/HXLoadingIndicator'
import { useWindowSize } from '../../../design/windowSize'
import { findGifs, type Gif, type GifKind, gifKinds, registerShare } from '../gifs'
import styles from './GifPicker.module.css'

interface GifPickerProps {
  /** Of the GIF service. */
  apiKey: string
  /** Gets the address of the GIF. */
  onPicked: (url: string) => void
}

/** Moving pictures to choose from. */
export function GifPicker({ apiKey, onPicked }: GifPickerProps) {
  const [kind, setKind] = useState<GifKind>('GIFs')
  const [typed, setTyped] = useState('')
  const text = useStill(typed.trim())
  return (
    <div className={styles.picker}>
      <div className={styles.top}>
        <HXTextField
          value={typed}
          onChanged={setTyped}
          hint="Search Tenor"
          aria-label="Search Tenor"
          type="search"
          prefixIcon={SearchIcon}
        />
        <Tabs value={kind} variant="fullWidth" onChange={(_, chosen: GifKind) => setKind(chosen)}>
          {Object.keys(gifKinds).map((name) => (
            <Tab key={name} value={name} label={name} />
          ))}
        </Tabs>
      </div>
      <Results
        key={`${kind} ${text}`}
        apiKey={apiKey}
        kind={kind}
        text={text}
        onPicked={({ id, url }) => {
          registerShare({ key: apiKey, id, text })
          onPicked(url)
        }}
      />
      <p className={styles.source}>Powered by Tenor</p>
    </div>
  )
}

/** A text, debounced: once nobody has changed it for a while, longer where there is a real keyboard. */
function useStill(text: string): string {
  const isLarge = useWindowSize().isBiggerThanExpanded
  const [still, setStill] = useState(text)
  useEffect(() => {
    const timer = setTimeout(() => setStill(text), isLarge ? 1000 : 300)
    return () => clearTimeout(timer)
  }, [text, isLarge])
  return still
}

interface ResultsProps {
  apiKey: string
  kind: GifKind
  text: string
  onPicked: (gif: Gif) => void
}

function Results({ apiKey, kind, text, onPicked }: ResultsProps) {
  const [gifs, setGifs] = useState<readonly Gif[]>([])
  const [state, setState] = useState<'loading' | 'loaded' | 'failed'>('loading')
  /** Where the wanted page begins. */
  const [position, setPosition] = useState({ next: '' })
  const following = useRef('')

  useEffect(() => {
    const left = new AbortController()
    setState('loading')
    findGifs({ key: apiKey, kind, text, next: position.next, signal: left.signal }).then(
      (page) => {
        if (left.signal.aborted) return
        following.current = page.next
        setGifs((before) => [
          ...before,
          ...page.gifs.filter(({ id }) => !before.some((gif) => gif.id === id)),
        ])
        setState('loaded')
      },
      () => left.signal.aborted || setState('failed'),
    )
    return () => left.abort()
  }, [apiKey, kind, text, position])

  function onScroll({ scrollHeight, scrollTop, clientHeight }: HTMLElement) {
    const isNearEnd = scrollHeight - scrollTop - clientHeight < clientHeight
    if (isNearEnd && state === 'loaded' && following.current) setPosition({ next: following.current })
  }

  return (
    <div className={styles.results} onScroll={({ currentTarget }) => onScroll(currentTarget)}>
      <ul className={styles.gifs}>
        {gifs.map((gif) => (
          <li key={gif.id}>
            <button type="button" className={styles.gif} onClick={() => onPicked(gif)}>
              <img src={gif.url} alt={gif.description} loading="lazy" style={{ aspectRatio: gif.ratio }} />
            </button>
          </li>
        ))}
      </ul>
      {state === 'loading' && (
        <div className={styles.state}>
          <HXLoadingIndicator />
        </div>
      )}
      {state === 'failed' && (
        <HXFailedState
          message="The GIFs could not be loaded"
          onRetry={() => setPosition({ next: position.next })}
        />
      )}
      {state === 'loaded' && gifs.length === 0 && <HXEmptyState message="Nothing found" />}
    </div>
  )
}
