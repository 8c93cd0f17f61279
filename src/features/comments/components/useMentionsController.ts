import { type KeyboardEvent, type RefObject, useId, useLayoutEffect, useMemo, useRef, useState } from 'react'
import { isComposing } from '../../../lib/isComposing'
import {
  decodeMentions,
  emptyMentionText,
  encodeMentions,
  findMentionQuery,
  insertMention,
  insertReply,
  type MentionableUser,
  type MentionText,
  type StoredText,
  suggestedUsers,
  typeText,
} from '../mentions'

/** A person who is offered while a mention is typed. */
export interface SearchableUser extends MentionableUser {
  readonly image?: string | undefined
  readonly isCoach?: boolean | undefined
}

export interface MentionsOptions {
  /** Everybody who can be mentioned, in the order in which names typed by hand are looked up. */
  readonly users: readonly SearchableUser[]
  /** The people who are offered; everybody unless given. */
  readonly searchableUsers?: readonly SearchableUser[] | undefined
  /** The text with which the field starts. */
  readonly existing?: StoredText | undefined
  readonly onChanged?: ((text: StoredText) => void) | undefined
}

/**
 * A text in which people are mentioned, and the search that helps to mention them. A page makes one and gives it to
 * the field, to the `Mentions` around it, and reads from it what to send.
 */
export function useMentionsController({
  users,
  searchableUsers = users,
  existing,
  onChanged,
}: MentionsOptions) {
  const input = useRef<HTMLTextAreaElement>(null)
  const listId = useId()
  const load = (stored: StoredText) =>
    decodeMentions(stored, (id) => users.find((user) => user.id === id)?.name)
  const [value, setValue] = useState(() => (existing ? load(existing) : emptyMentionText))
  const [selection, setSelection] = useState({ start: value.text.length, end: value.text.length })
  const [hasFocus, setFocus] = useState(false)
  /** Where the mention stands whose suggestions were closed. */
  const [closedAt, setClosedAt] = useState<number>()
  const [chosen, setChosen] = useState({ query: '', index: 0 })

  const found = hasFocus ? findMentionQuery(value, selection.end, searchableUsers) : undefined
  const query = found?.start === closedAt ? undefined : found
  const typed = query?.query
  const searchResult = useMemo(
    () => (typed === undefined ? [] : suggestedUsers(typed, searchableUsers)),
    [typed, searchableUsers],
  )
  // With the cursor elsewhere the suggestions stay in sight, but the keys belong to the text.
  const isTyping =
    query !== undefined &&
    searchResult.length > 0 &&
    selection.start === selection.end &&
    query.start < selection.end &&
    selection.end <= query.end
  const activeIndex = isTyping ? (chosen.query === typed ? chosen.index : 0) : -1

  const moveCursor = useCursor(input)

  function change(next: MentionText, cursor = next.text.length) {
    setValue(next)
    setSelection({ start: cursor, end: cursor })
    if (closedAt !== undefined && next.text[closedAt] !== '@') setClosedAt(undefined)
    onChanged?.(encodeMentions(next, users))
  }

  /** Writes into the field for somebody, who goes on typing at the cursor. */
  function write(next: MentionText, cursor = next.text.length) {
    change(next, cursor)
    moveCursor(cursor)
  }

  function pick(user: SearchableUser) {
    const { value: next, cursor } = insertMention(value, user, query)
    write(next, cursor)
  }

  function press(event: KeyboardEvent) {
    if (!isTyping || isComposing(event.nativeEvent)) return
    if (event.shiftKey || event.ctrlKey || event.metaKey || event.altKey) return
    const user = searchResult[activeIndex]
    const step = { ArrowDown: 1, ArrowUp: searchResult.length - 1 }[event.key]
    if (step) setChosen({ query: query.query, index: (activeIndex + step) % searchResult.length })
    else if (event.key === 'Escape') setClosedAt(query.start)
    else if ((event.key === 'Enter' || event.key === 'Tab') && user) pick(user)
    else return
    event.preventDefault()
    event.stopPropagation()
  }

  return {
    value,
    users,
    searchableUsers,
    searchResult,
    showUserSearch: query !== undefined,
    activeIndex,
    listId,
    optionId: (index: number) => `${listId}-${index}`,
    hasFocus,
    insertMention: pick,

    /** The text as it is sent and stored. */
    encode: () => encodeMentions(value, users),
    /** Loads a stored text. */
    edit: (stored: StoredText) => write(load(stored)),
    clear: () => write(emptyMentionText),
    focus: () => input.current?.focus(),
    blur: () => input.current?.blur(),
    /** Makes what is written, or else this text, a reply to somebody. */
    insertReply(user: MentionableUser, stored?: StoredText) {
      const begun = stored ? load(stored) : value
      const next = insertReply(begun, user, users)
      if (next !== value) write(next)
      input.current?.focus()
    },
    /** Asks whom to mention. */
    startMention() {
      const gap = value.text === '' || /\s$/.test(value.text) ? '' : ' '
      write({ ...value, text: `${value.text}${gap}@` })
      input.current?.focus()
    },

    /** Called with what somebody typed. */
    onTyped(text: string) {
      const cursor = input.current?.selectionStart ?? text.length
      change(typeText(value, text, cursor), cursor)
    },
    inputProps: {
      ref: input,
      dir: 'auto',
      autoCapitalize: 'sentences',
      'aria-autocomplete': 'list',
      'aria-haspopup': 'listbox',
      'aria-controls': isTyping ? listId : undefined,
      'aria-activedescendant': isTyping ? `${listId}-${activeIndex}` : undefined,
      onFocus: () => setFocus(true),
      onBlur: () => setFocus(false),
      onKeyDown: press,
      onSelect() {
        if (input.current)
          setSelection({ start: input.current.selectionStart, end: input.current.selectionEnd })
      },
    },
  } as const
}

export type MentionsController = ReturnType<typeof useMentionsController>

/** Puts the cursor somewhere once a text that we wrote stands in the field; until then the place isn't there. */
function useCursor(input: RefObject<HTMLTextAreaElement | null>) {
  const next = useRef<number>(undefined)
  useLayoutEffect(() => {
    const cursor = next.current
    next.current = undefined
    // In some browsers this would take the focus.
    if (cursor !== undefined && document.activeElement === input.current) {
      input.current?.setSelectionRange(cursor, cursor)
    }
  })
  return (cursor: number) => {
    next.current = cursor
  }
}
