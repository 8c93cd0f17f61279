import { useState } from 'react'
import type { VideoInfo } from '../../announcements/announcement'
import { useTeamMentions } from '../../comments/components/useTeamMentions'
import { encodeTexts } from '../videoTexts'

/**
 * The texts and tags of a video. The page holds them, so that they stay while the sheet is closed. What they began with
 * stays, too, whatever becomes of the post meanwhile.
 */
export function useVideoForm(given: VideoInfo) {
  const [start] = useState(given)
  const written = (text = '') => ({ existing: { text, mentions: start.mentions } })
  const title = useTeamMentions(written(start.message))
  const caption = useTeamMentions(written(start.details))
  const [tags, setTags] = useState(start.data.tags)
  const info: VideoInfo = {
    ...start,
    ...encodeTexts(title.value, caption.value, title.users),
    data: { ...start.data, tags },
  }
  return { title, caption, info, setTags }
}

export type VideoForm = ReturnType<typeof useVideoForm>
