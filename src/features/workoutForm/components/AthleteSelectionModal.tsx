/*
 * Lists the members of the user's teams under foldable headings, with a search across all of them.
 * Teams and people are flattened into one array of rows, because the virtualized list takes a flat
 * array and renders just the part in view. Only the query and the folded teams are kept here: the
 * ticks come from tags, and a tap goes out through onSelect, so a box changes when the parent
 * passes new tags.
 */
import Checkbox from '@mui/material/Checkbox'
import { useState } from 'react'
import { Virtuoso } from 'react-virtuoso'
import { ProfilePicture } from '../../../design/avatars/ProfilePicture'
import { PlainButton } from '../../../design/buttons/PlainButton'
import { HXTextField } from '../../../design/fields/HXTextField'
import { CollapseIcon, ExpandIcon, SearchIcon } from '../../../design/icons'
import { HXEmptyState } from '../../../design/views/HXEmptyState'
import { useAppSelector } from '../../../store/hooks'
import { selectCurrentUser } from '../../auth/authSelectors'
import type { Group } from '../../groups/group'
import { searchUsers, selectMembersByGroup, selectUserGroups } from '../../groups/groupsSelectors'
import { LoadingMembers } from '../../users/components/LoadingMembers'
import { displayName, isCoach, type User } from '../../users/user'
import type { WorkoutInfo } from '../../workouts/workoutInfo'
import styles from './AthleteSelectionModal.module.css'

interface AthleteSelectionModalProps {
  /**
   * Lists of user ids by team id; a person can be ticked in one team and not in another.
   */
  tags: WorkoutInfo['tags']
  /** Whether the stored workout names them already: they stay. */
  isSaved: (userId: number) => boolean
  /**
   * Called for saved people too, so the receiver has to turn those taps down.
   */
  onSelect: (user: User) => void
}

/**
 * A row without a user is the heading of its team.
 */
type Row = { readonly group: Group; readonly user?: User }

/** The people of all the user's teams, to be ticked. */
export function AthleteSelectionModal({ tags, isSaved, onSelect }: AthleteSelectionModalProps) {
  const teams = useAppSelector(selectUserGroups)
  const members = useAppSelector(selectMembersByGroup)
  const user = useAppSelector(selectCurrentUser)
  const selectedGroup = useAppSelector(({ groups }) => groups.selectedGroup)
  const [query, setQuery] = useState('')
  // Holds the folded teams rather than the open ones, so a team that joins the list later starts
  // open.
  const [closed, setClosed] = useState<readonly number[]>([])

  const own = teams.find(({ id }) => id === selectedGroup)
  // The user's own row leads the list whatever the query is, provided the selected team is among
  // the teams. The same person can appear again under a team.
  const rows: readonly Row[] = [
    ...(user && own ? [{ group: own, user }] : []),
    ...teams.flatMap((group): Row[] => {
      // Undefined means not loaded yet, which differs from an empty list.
      const loaded = members[group.id]
      const found = searchUsers(loaded ?? [], query)
      // A loaded team without a match disappears with its heading. One still loading keeps it,
      // because the heading's row also mounts the loader. With two matches in one team, none in a
      // second and a third not loaded, there are four rows after the user's own.
      if (loaded && found.length === 0) return []
      // Folding also hides matches during a search, but the heading stays, so the team can be
      // opened again.
      const shown = closed.includes(group.id) ? [] : found
      return [{ group }, ...shown.map((member) => ({ group, user: member }))]
    }),
  ]
  const toggle = (id: number) =>
    setClosed(closed.includes(id) ? closed.filter((other) => other !== id) : [...closed, id])

  // The item key includes whether the row is the first: the user's own row and their row within
  // the selected team share both ids, and would otherwise have the same key.
  return (
    <div className={styles.people}>
      <div className={styles.search}>
        <HXTextField
          value={query}
          onChanged={setQuery}
          hint="Search for a teammate..."
          aria-label="Search for a teammate"
          prefixIcon={SearchIcon}
          type="search"
          enterKeyHint="search"
        />
      </div>
      {teams.length === 0 && <HXEmptyState message="No user found" />}
      <Virtuoso
        className={styles.list}
        data={rows}
        computeItemKey={(index, row) => `${row.group.id}-${row.user?.id}-${index === 0}`}
        itemContent={(_, { group, user: member }) =>
          member ? (
            <AthleteSelectionEntry
              user={member}
              groupId={group.id}
              isTagged={tags[group.id]?.includes(member.id) ?? false}
              isSaved={isSaved(member.id)}
              onTap={() => onSelect(member)}
            />
          ) : (
            <TeamRow
              group={group}
              isLoaded={members[group.id] !== undefined}
              isOpen={!closed.includes(group.id)}
              onTap={() => toggle(group.id)}
            />
          )
        }
      />
    </div>
  )
}

interface TeamRowProps {
  group: Group
  isLoaded: boolean
  isOpen: boolean
  onTap: () => void
}

function TeamRow({ group: { id, name }, isLoaded, isOpen, onTap }: TeamRowProps) {
  const Arrow = isOpen ? CollapseIcon : ExpandIcon
  // The loader stands outside the button and doesn't depend on isOpen, so a folded team loads as
  // well.
  return (
    <>
      <PlainButton className={styles.team} aria-expanded={isOpen} onClick={onTap}>
        {name}
        <Arrow />
      </PlainButton>
      {!isLoaded && <LoadingMembers groupId={id} />}
    </>
  )
}

interface AthleteSelectionEntryProps {
  user: User
  /** The team in whose list they stand. */
  groupId: number
  isTagged: boolean
  /**
   * Only changes the colour of the box. It isn't disabled, so a tap still reaches onTap and can be
   * answered.
   */
  isSaved: boolean
  onTap: () => void
}

function AthleteSelectionEntry({ user, groupId, isTagged, isSaved, onTap }: AthleteSelectionEntryProps) {
  const name = displayName(user)
  // The label around the row makes the picture and the name toggle the box too.
  return (
    // biome-ignore lint/a11y/noLabelWithoutControl: it holds the check box
    <label className={styles.athlete}>
      <ProfilePicture name={name} imageUrl={user.image} showCoachBanner={isCoach(user, groupId)} />
      <span className={styles.name}>{name}</span>
      <Checkbox checked={isTagged} color={isSaved ? 'default' : 'primary'} onChange={onTap} />
    </label>
  )
}
