import { encodeMentions, type MentionableUser, type MentionText, type StoredText } from '../comments/mentions'

interface VideoTexts {
  readonly message: string
  readonly details: string
  readonly mentions: StoredText['mentions']
}

/** Stands between title and caption, for nobody can type it. */
const border = '\u0000'

/** The title and the caption as they are stored: one list of people goes with both. */
export function encodeTexts(
  title: MentionText,
  caption: MentionText,
  users: readonly MentionableUser[],
): VideoTexts {
  const start = title.text.length + border.length
  const moved = caption.picked.map((mention) => ({
    ...mention,
    start: mention.start + start,
    end: mention.end + start,
  }))
  const both = { text: title.text + border + caption.text, picked: [...title.picked, ...moved] }
  const { text, mentions } = encodeMentions(both, users)
  const [message = '', details = ''] = text.split(border)
  return { message, details, mentions }
}
