import { showHXBottomSheet } from '../../design/sheets/HXBottomSheet'
import { useAppServices } from '../../store/hooks'
import { GifPicker } from './components/GifPicker'

/** Lets the user pick a GIF and gives its address. Nothing where this app has no key for the GIF service. */
export function usePickGif(): (() => Promise<string | undefined>) | undefined {
  const { gifKey } = useAppServices().settings
  if (!gifKey) return undefined
  return async () => {
    const gif = await showHXBottomSheet<string>({ label: 'GIFs', size: 'full' }, (close) => (
      <GifPicker apiKey={gifKey} onPicked={close} />
    ))
    return gif ?? undefined
  }
}
