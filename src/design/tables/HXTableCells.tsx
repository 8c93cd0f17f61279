import { type CSSProperties, memo, type ReactNode } from 'react'
import { ArrowUpIcon } from '../icons'
import styles from './HXTable.module.css'

export interface HXTableColumnData<Row> {
  /** Tells the column from the others. */
  readonly value: string
  readonly title: string
  readonly cell: (row: Row, index: number) => ReactNode
  /** In pixels, at the usual text size. A long table needs it of every column, so that none jumps while rows come and go. */
  readonly width?: number
  /** Stays at the left edge while the others scroll sideways. Needs a width. */
  readonly isFrozen?: boolean
  /** Says whose row it is, such as a name: screen readers repeat it with every cell. */
  readonly isRowHeader?: boolean
  /** Makes the title a button: asks for another order. */
  readonly onSort?: (ascending: boolean) => void
}

export type Columns<Row> = readonly HXTableColumnData<Row>[]

/** Grows with the texts. A frozen column leaves room for the others, and grows only where there is some. */
export const widthOf = (columns: Columns<never>): string => {
  const widths = columns.map(({ width = 0, isFrozen }) =>
    isFrozen ? `min(${width / 16}rem, max(${width}px, 20vw))` : `${width / 16}rem`,
  )
  return `calc(${['0px', ...widths].join(' + ')})`
}

/** A frozen column stops beside the frozen ones before it. */
function edgeOf<Row>(columns: Columns<Row>, index: number): CSSProperties | undefined {
  if (!columns[index]?.isFrozen) return
  return { left: widthOf(columns.slice(0, index).filter(({ isFrozen }) => isFrozen)) }
}

interface HeaderCellsProps<Row> {
  columns: Columns<Row>
  /** The `value` of the column that the rows are sorted by. */
  sortColumn?: string | undefined
  sortAscending?: boolean | undefined
}

export function HeaderCells<Row>({ columns, sortColumn, sortAscending = true }: HeaderCellsProps<Row>) {
  return (
    <tr>
      {columns.map((column, index) => {
        const { value, title, isFrozen, onSort } = column
        const isSorted = value === sortColumn
        const order = sortAscending ? 'ascending' : 'descending'
        // The last one takes what is left over.
        const isSized = column.width !== undefined && index < columns.length - 1
        const style = { width: isSized ? widthOf([column]) : undefined, ...edgeOf(columns, index) }
        const Cell = title ? 'th' : 'td'
        return (
          <Cell
            key={value}
            scope={title ? 'col' : undefined}
            aria-sort={isSorted ? order : undefined}
            className={isFrozen ? styles.frozenTitle : styles.title}
            style={style}
          >
            {onSort ? (
              <button
                type="button"
                className={styles.sort}
                onClick={() => onSort(isSorted ? !sortAscending : true)}
              >
                {title}
                <ArrowUpIcon className={isSorted ? styles[order] : styles.unsorted} />
              </button>
            ) : (
              <div className={styles.plainTitle}>{title}</div>
            )}
          </Cell>
        )
      })}
    </tr>
  )
}

interface RowCellsProps<Row> {
  columns: Columns<Row>
  row: Row
  index: number
}

function Cells<Row>({ columns, row, index: rowIndex }: RowCellsProps<Row>) {
  return columns.map(({ value, cell, isFrozen, isRowHeader }, index) => {
    const Cell = isRowHeader ? 'th' : 'td'
    return (
      <Cell
        key={value}
        scope={isRowHeader ? 'row' : undefined}
        className={isFrozen ? styles.frozenCell : styles.cell}
        style={edgeOf(columns, index)}
      >
        {cell(row, rowIndex)}
      </Cell>
    )
  })
}

/** Draws again only when its row has changed, or the columns have. */
export const RowCells = memo(Cells) as unknown as typeof Cells
