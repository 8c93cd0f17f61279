import { useMemo, useState } from 'react'
import { ProfilePicture } from '../avatars/ProfilePicture'
import { Sample } from '../gallery/Sample'
import { HXTable, type HXTableColumnData } from './HXTable'
import { ScrollArrow } from './ScrollArrow'

interface Member {
  readonly id: number
  readonly name: string
  readonly squad: string
  readonly height: number
  readonly year: number
}

const names = ['Anna Lee', 'Ben Ford', 'Chloe Diaz', 'Dana Ellis', 'Finn Gray', 'Hana Ito', 'Kim Jones']
const members = Array.from({ length: 500 }, (_, id): Member => {
  const name = `${names[id % names.length]} ${id + 1}`
  return { id, name, squad: id % 3 ? 'Varsity' : 'Novice', height: 160 + (id % 37), year: 2027 + (id % 4) }
})
const coaches = members.slice(0, 20)
const title = { position: 'sticky', left: 0 } as const

export default function Tables() {
  const [sort, setSort] = useState({ column: 'name', ascending: true })
  const [scroller, setScroller] = useState<HTMLElement | null>(null)
  const [list, setList] = useState<HTMLElement | null>(null)
  const columns = useMemo((): HXTableColumnData<Member>[] => {
    const onSort = (column: string) => (ascending: boolean) => setSort({ column, ascending })
    return [
      {
        value: 'picture',
        title: '',
        width: 72,
        cell: ({ name }) => <ProfilePicture name={name} radius={16} />,
      },
      {
        value: 'name',
        title: 'Name',
        width: 150,
        isFrozen: true,
        isRowHeader: true,
        cell: ({ name }) => name,
        onSort: onSort('name'),
      },
      { value: 'squad', title: 'Squad', width: 160, cell: ({ squad }) => squad },
      {
        value: 'height',
        title: 'Height',
        width: 160,
        cell: ({ height }) => `${height} cm`,
        onSort: onSort('height'),
      },
      { value: 'year', title: 'Graduation', width: 160, cell: ({ year }) => year, onSort: onSort('year') },
    ]
  }, [])
  const rows = useMemo(() => {
    const key = sort.column as 'name' | 'height' | 'year'
    const sorted = members.toSorted((one, other) =>
      one[key] < other[key] ? -1 : one[key] > other[key] ? 1 : 0,
    )
    return sort.ascending ? sorted : sorted.reverse()
  }, [sort])
  const table = {
    columns,
    rowKey: ({ id }: Member) => id,
    sortColumn: sort.column,
    sortAscending: sort.ascending,
  }
  return (
    <>
      <Sample name="A few rows">
        <div style={{ width: '100%' }}>
          <HXTable label="Boat" {...table} rows={rows.slice(0, 4)} />
        </div>
      </Sample>
      <Sample name="Any number of rows, in a page that scrolls">
        <section
          ref={setScroller}
          style={{ width: '100%', height: 400, overflow: 'auto', scrollPadding: '72px 0 0 150px' }}
          // biome-ignore lint/a11y/noNoninteractiveTabindex: it scrolls, with the keyboard too
          tabIndex={0}
          aria-label="Team"
        >
          <p style={{ ...title, width: 'fit-content', padding: 16 }}>Athletes</p>
          <HXTable label="Athletes" {...table} rows={rows} scroller={scroller} />
          <p style={{ ...title, width: 'fit-content', padding: 16 }}>Coaches</p>
          <HXTable label="Coaches" {...table} rows={coaches} scroller={scroller} />
        </section>
      </Sample>
      <Sample name="Back to the newest message" width={360}>
        <div style={{ position: 'relative', width: '100%' }}>
          <section
            ref={setList}
            style={{ height: 200, overflow: 'auto', background: '#fff' }}
            // biome-ignore lint/a11y/noNoninteractiveTabindex: it scrolls, with the keyboard too
            tabIndex={0}
            aria-label="Messages"
          >
            <div style={{ height: 900, padding: 16 }}>The oldest message</div>
          </section>
          <ScrollArrow scroller={list} onPressed={() => list?.scrollTo({ top: 900, behavior: 'smooth' })} />
        </div>
      </Sample>
    </>
  )
}
