/** How the arguments of a page become its address, and back where that is possible. */
export interface Address {
  readonly write: (args: unknown) => string
  /** The arguments that an address names; nothing when it is another page's, or can't open one by itself. */
  readonly read: (path: string) => Record<string, unknown> | undefined
}

const unreadable = () => undefined

/** `ProfileSettingsRoute` is at `/profile-settings-route`, unless it says otherwise. */
export const addressFromName = (name: string): Address => {
  const path = `/${name.replace(/(?<!^)[A-Z]/g, '-$&').toLowerCase()}`
  return { write: () => path, read: unreadable }
}

export const addressFromFunction = <Args>(write: (args: Args) => string): Address => ({
  write: (args) => write(args as Args),
  read: unreadable,
})

const decoded = (text: string) => {
  try {
    return decodeURIComponent(text)
  } catch {
    return '' // Not an address of ours.
  }
}

const wholeNumber = /^\d{1,15}$/

/** `/chats/:chatId`: ids are numbers everywhere. An address with something else in their place is none of ours. */
export function addressFromPattern(pattern: string): Address {
  const parts = pattern.split('/')
  return {
    write: (args) =>
      parts
        .map((part) => {
          const value = part.startsWith(':') ? (args as Record<string, unknown>)[part.slice(1)] : undefined
          return part.startsWith(':') ? encodeURIComponent(String(value ?? '')) : part
        })
        .join('/'),
    read: (path) => {
      const given = path.split('/')
      if (given.length !== parts.length) return undefined
      const args: Record<string, unknown> = {}
      for (const [index, part] of parts.entries()) {
        const text = decoded(given[index] ?? '')
        if (!part.startsWith(':')) {
          if (text !== part) return undefined
        } else if (part.endsWith('Id') ? !wholeNumber.test(text) : text === '') {
          return undefined
        } else {
          args[part.slice(1)] = part.endsWith('Id') ? Number(text) : text
        }
      }
      return args
    },
  }
}
