import { useAppSelector } from '../../../store/hooks'
import { selectGroupId } from '../../groups/groupsSelectors'
import { useMembers } from '../../users/useMembers'
import { selectMentionableUsers, selectSearchableUsers } from '../mentionsSelectors'
import { type MentionsOptions, useMentionsController } from './useMentionsController'

/** A text in which the selected team is mentioned. It is loaded once there is an "@" that stands for nobody yet. */
export function useTeamMentions(options: Omit<MentionsOptions, 'users'> = {}) {
  const users = useAppSelector(selectMentionableUsers)
  const searchableUsers = useAppSelector(selectSearchableUsers)
  const controller = useMentionsController({ users, searchableUsers, ...options })
  const { text, picked } = controller.value
  useMembers(useAppSelector(selectGroupId), text.split('@').length - 1 > picked.length)
  return controller
}
