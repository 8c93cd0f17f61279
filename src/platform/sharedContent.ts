import { createInbox, type Unsubscribe } from './inbox'

export interface SharedFile {
  readonly name: string
  /** Reads the file, which may be large: look at its name first. */
  open(): Promise<File>
}

/** What somebody sends to the app from another one. */
export interface SharedItem {
  readonly text?: string
  readonly files: readonly SharedFile[]
}

export interface SharedContent {
  /** Hands over what opened the app, then everything shared while somebody listens. */
  listen(listener: (item: SharedItem) => void): Unsubscribe
}

/** Other apps can't share into a browser's page. */
export function noSharedContent(): SharedContent {
  return createInbox<SharedItem>()
}

interface SharedContentPlugin {
  addListener(event: 'shared', listener: (item: PhoneItem) => void): Promise<unknown>
}

interface PhoneItem {
  readonly text?: string
  readonly files: readonly { readonly name: string; readonly type: string; readonly path: string }[]
}

export function phoneSharedContent(): SharedContent {
  return createInbox<SharedItem>(async (deliver) => {
    const { Capacitor, registerPlugin } = await import('@capacitor/core')
    if (!Capacitor.isPluginAvailable('SharedContent')) return
    const open = async ({ name, type, path }: PhoneItem['files'][number]) => {
      const response = await fetch(Capacitor.convertFileSrc(path))
      if (!response.ok) throw new Error('The shared file can no longer be read')
      return new File([await response.blob()], name, { type })
    }
    await registerPlugin<SharedContentPlugin>('SharedContent').addListener('shared', ({ text, files }) =>
      deliver({ text, files: files.map((file) => ({ name: file.name, open: () => open(file) })) }),
    )
  })
}
