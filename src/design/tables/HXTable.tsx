import { type CSSProperties, Suspense } from 'react'
import { late } from '../../lib/late'
import { useWindowSize } from '../windowSize'
import styles from './HXTable.module.css'
import { type Columns, HeaderCells, widthOf } from './HXTableCells'
import { type TableParts, WholeTable } from './WholeTable'

export type { HXTableColumnData } from './HXTableCells'

interface HXTableProps<Row> {
  /** Its name for screen readers. */
  label: string
  /** The same list as long as nothing about the columns changes: then a changed row is the only one drawn again. */
  columns: Columns<Row>
  rows: readonly Row[]
  rowKey: (row: Row) => string | number
  /** The `value` of the column that the rows are sorted by; sorting them is up to whoever has them. */
  sortColumn?: string | undefined
  sortAscending?: boolean | undefined
  /**
   * For a table of any length: the element that scrolls, in both directions, once it is there. The titles stay at its
   * top, frozen columns at its left, and of many rows only those in sight are drawn. Its `scroll-padding` keeps what gets
   * the focus from lying under them. Otherwise all rows are drawn, and the table scrolls sideways in its own box.
   */
  scroller?: HTMLElement | null
  /** How far below the scroller's top the titles stay, in pixels. */
  titlesTop?: number
  /** In pixels. Rows grow with the reader's text size all the same. */
  rowHeight?: number
  /** Lines between the columns too, as in a spreadsheet. */
  isLined?: boolean
  /** Of every cell, as CSS writes it. */
  cellPadding?: string
  headerPadding?: string
}

/** So many are drawn at once; only a longer table needs the code that follows what is in sight. */
const fewRows = 40

// Should that not arrive, the table is slower but whole.
const LongTable = late(() =>
  import('./LongTable').catch(() => ({ default: WholeTable })),
) as unknown as typeof import('./LongTable').default

/** The app's table of data. */
export function HXTable<Row>(props: HXTableProps<Row>) {
  const { label, columns, rows, rowKey, sortColumn, sortAscending, scroller, titlesTop = 0 } = props
  const { rowHeight, isLined } = props
  const isWide = useWindowSize().isBiggerThanMedium
  const padding = isWide ? '12px 16px' : '16px 12px'
  const isFixed = columns.every(({ width }) => width !== undefined)
  const parts: TableParts<Row> = {
    look: {
      'aria-label': label,
      className: `${isFixed ? styles.fixedTable : styles.table} ${isLined ? styles.lined : ''}`,
      style: {
        minWidth: isFixed ? widthOf(columns) : undefined,
        '--cell-padding': props.cellPadding ?? padding,
        '--header-padding': props.headerPadding ?? padding,
        '--row-height': rowHeight && `${rowHeight}px`,
        '--titles-top': `${titlesTop}px`,
      } as CSSProperties,
    },
    header: columns.some(({ title }) => title) && (
      <HeaderCells columns={columns} sortColumn={sortColumn} sortAscending={sortAscending} />
    ),
    columns,
    rows,
    rowKey,
  }

  if (scroller === null) return
  if (scroller) {
    return (
      // The columns' width widens what is around the table, too, so that headings there can stay in sight.
      <div style={{ minWidth: widthOf(columns), contain: 'inline-size' }}>
        {rows.length > fewRows ? (
          <Suspense fallback={<WholeTable {...parts} rows={rows.slice(0, fewRows)} />}>
            <LongTable {...parts} scroller={scroller} rowHeight={rowHeight} />
          </Suspense>
        ) : (
          <WholeTable {...parts} />
        )}
      </div>
    )
  }
  return (
    // biome-ignore lint/a11y/noNoninteractiveTabindex: it scrolls, with the keyboard too
    <section aria-label={label} tabIndex={0} className={styles.box}>
      <WholeTable {...parts} />
    </section>
  )
}
