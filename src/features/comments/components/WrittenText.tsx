/*
 * Hands a stored text to MentionsText with callbacks: names come from the users in the store, a
 * teammate is checked against the state at the moment of asking, and a tap pushes that user's
 * profile.
 */
import { shallowEqual } from 'react-redux'
import { useNavigation } from '../../../navigation'
import { useAppSelector, useAppStore } from '../../../store/hooks'
import { isInSameGroupAs } from '../../groups/groupsSelectors'
import { ProfileRoute } from '../../profile/profileRoutes'
import { displayName } from '../../users/user'
import type { StoredText } from '../mentions'
import { MentionsText } from './MentionsText'

/** What somebody wrote, as it is stored: with its links, and with mentions that open profiles. */
export function WrittenText({ text, mentions }: StoredText) {
  const navigate = useNavigation()
  const { getState } = useAppStore()
  // The map builds a new array on each run, so the users in it are compared one by one; otherwise
  // unrelated store changes would render this again.
  const mentioned = useAppSelector(({ users }) => mentions.map((id) => users[id]), shallowEqual)
  return (
    <MentionsText
      text={text}
      mentions={mentions}
      nameOf={(id) => {
        const user = mentioned.find((user) => user?.id === id)
        return user && displayName(user)
      }}
      isTeammate={(id) => isInSameGroupAs(getState(), id)}
      onMentionTap={(userId) => void navigate.push(ProfileRoute, { userId })}
    />
  )
}
