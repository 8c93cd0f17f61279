import { useState } from 'react'
import { useAppSelector } from '../../../store/hooks'
import type { VideoInfo } from '../../announcements/announcement'
import { useMentionsController } from '../../comments/components/useMentionsController'
import { selectMentionableUsers, selectSearchableUsers } from '../../comments/mentionsSelectors'
import { encodeTexts } from '../videoTexts'

/** What is written with a video. The page holds it, so that it stays while the sheet is closed. */
export function useVideoForm(start: VideoInfo) {
  const users = useAppSelector(selectMentionableUsers)
  const searchableUsers = useAppSelector(selectSearchableUsers)
  const written = (text = '') => ({ users, searchableUsers, existing: { text, mentions: start.mentions } })
  const title = useMentionsController(written(start.message))
  const caption = useMentionsController(written(start.details))
  const [tags, setTags] = useState(start.data.tags)
  const info: VideoInfo = {
    ...start,
    ...encodeTexts(title.value, caption.value, users),
    data: { ...start.data, tags },
  }
  return { title, caption, info, setTags }
}

export type VideoForm = ReturnType<typeof useVideoForm>
