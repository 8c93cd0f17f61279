import { useState } from 'react'
import { HXTable, type HXTableColumnData } from '../../../../design/tables/HXTable'
import { useWindowSize } from '../../../../design/windowSize'
import type { User } from '../../../users/user'
import { RosterEmptyState } from './RosterEmptyState'
import { RosterSearch } from './RosterSearch'
import styles from './RosterUsersTable.module.css'

interface RosterUsersTableProps {
  title: string
  members: readonly User[]
  columns: readonly HXTableColumnData<User>[]
  /** The element that scrolls the roster. */
  scroller: HTMLElement | null
  /** The text that is searched for. */
  query?: string
  /** Without it there is nothing to search: the members are those of a squad. */
  onQueryChanged?: (query: string) => void
}

/** The members of one kind. Their number and search stay at the top while the rows go by. */
export function RosterUsersTable(props: RosterUsersTableProps) {
  const { title, members, columns, scroller, query = '', onQueryChanged } = props
  const isCompact = !useWindowSize().isBiggerThanCompact
  const [isSearchOpen, setSearchOpen] = useState(false)
  return (
    <section className={styles.section}>
      <header className={styles.header}>
        <h2 className={styles.title}>{title}</h2>
        {isCompact && <span className={styles.count}>{members.length}</span>}
        {onQueryChanged && (
          <RosterSearch
            hint={`Search ${title}`}
            query={query}
            onChanged={onQueryChanged}
            isWide={!isCompact}
            isOpened={isSearchOpen}
            onToggled={setSearchOpen}
          />
        )}
      </header>
      <div className={styles.table}>
        <HXTable
          label={title}
          columns={columns}
          rows={members}
          rowKey={rowKey}
          rowHeight={isCompact ? 52 : 36}
          cellPadding="0 8px"
          headerPadding="5px 8px"
          isLined={!isCompact}
          titlesTop={isCompact ? 56 : 84}
          scroller={scroller}
        />
      </div>
      {members.length === 0 && (
        <div className={styles.empty}>
          <RosterEmptyState isSearching={isSearchOpen || query !== ''} isSquad={!onQueryChanged} />
        </div>
      )}
    </section>
  )
}

const rowKey = ({ id }: User) => id
