import { showDestructiveDialog } from '../../../design/dialogs/NativeDialog'
import { showToast } from '../../../design/toasts/toast'
import { reasonOf } from '../../../lib/failure'
import { toFailure } from '../../../store/failures'
import { useAppDispatch } from '../../../store/hooks'
import { quietly } from '../../../store/operation'
import type { User } from '../../users/user'
import type { Chat } from '../chat'
import { RemoveUserFromChat } from '../chatsOperations'

/** Takes somebody out of a chat, once the user is sure. */
export function useRemoval({ id: chatId }: Chat) {
  const dispatch = useAppDispatch()

  async function isDone(userId: number, title: string, message: string, label: string): Promise<boolean> {
    const isSure = await showDestructiveDialog({ title, message, label })
    if (!isSure) return false
    const result = await dispatch(quietly(RemoveUserFromChat({ chatId, userId })))
    if (RemoveUserFromChat.fulfilled.match(result)) return true
    showToast(reasonOf(toFailure(result.error), 'Error removing the user, please try again'))
    return false
  }

  return {
    async remove({ id, firstName }: User) {
      const message = `${firstName} will no longer have access to this chat.`
      if (await isDone(id, `Remove ${firstName}?`, message, 'Remove')) showToast('User removed successfully')
    },
    async leave(currentUserId: number) {
      const message = 'You will no longer have access to this chat.'
      await isDone(currentUserId, 'Leave Chat?', message, 'Leave')
    },
  }
}
