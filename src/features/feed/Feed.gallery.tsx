import { useState } from 'react'
import { Sample } from '../../design/gallery/Sample'
import { HXCardActions } from './components/HXCardActions'

export default function Feed() {
  const [liked, setLiked] = useState(false)
  const like = () => setLiked(!liked)
  return (
    <Sample name="Below a post">
      <HXCardActions
        liked={liked}
        likeCount={11 + Number(liked)}
        commentCount={3}
        onLike={like}
        onLikesTap={like}
        onComment={like}
        onShare={like}
      />
    </Sample>
  )
}
