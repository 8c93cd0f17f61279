import { useEffect, useEffectEvent } from 'react'
import { usePage } from '../../navigation'
import { useAppSelector } from '../../store/hooks'
import { isOutOf } from './chatsSelectors'

/** Closes a page about a chat as soon as the user is out of the chat. */
export function useCloseWhenOut(chatId: number | undefined): void {
  const { close } = usePage()
  const isOut = useAppSelector((state) => chatId !== undefined && isOutOf(state, chatId))
  const leave = useEffectEvent(() => close())
  useEffect(() => {
    if (isOut) leave()
  }, [isOut])
}
