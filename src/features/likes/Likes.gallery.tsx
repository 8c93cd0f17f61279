import { useState } from 'react'
import { Sample } from '../../design/gallery/Sample'
import { HXCardActions } from '../feed/components/HXCardActions'
import { LikeButton } from './components/LikeButton'

export default function Likes() {
  const [liked, setLiked] = useState(false)
  const like = () => setLiked(!liked)
  return (
    <>
      <Sample name="Hearts">
        <LikeButton label="post" liked={liked} onLike={like} />
        <LikeButton label="comment" size="small" liked={liked} onLike={like} />
      </Sample>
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
    </>
  )
}
