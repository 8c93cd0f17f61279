import { useState } from 'react'
import { Sample } from '../../design/gallery/Sample'
import { LikeButton } from './components/LikeButton'

export default function Likes() {
  const [liked, setLiked] = useState(false)
  const like = () => setLiked(!liked)
  return (
    <Sample name="Hearts">
      <LikeButton label="post" liked={liked} onLike={like} />
      <LikeButton label="comment" size="small" liked={liked} onLike={like} />
    </Sample>
  )
}
