import type { CSSProperties } from 'react'
import { type TableComponents, TableVirtuoso } from 'react-virtuoso'
import { useWindowSize } from '../windowSize'
import styles from './HXTable.module.css'
import { type Columns, HeaderCells, RowCells, widthOf } from './HXTableCells'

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
   * top, frozen columns at its left, and only the rows in sight are drawn. Its `scroll-padding` keeps what gets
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

/** The app's table of data. */
export function HXTable<Row>(props: HXTableProps<Row>) {
  const { label, columns, rows, rowKey, sortColumn, sortAscending, scroller, titlesTop = 0 } = props
  const { rowHeight, isLined } = props
  const isWide = useWindowSize().isBiggerThanMedium
  const padding = isWide ? '12px 16px' : '16px 12px'
  const isFixed = columns.every(({ width }) => width !== undefined)
  const table = {
    'aria-label': label,
    className: `${isFixed ? styles.fixedTable : styles.table} ${isLined ? styles.lined : ''}`,
    style: {
      minWidth: isFixed ? widthOf(columns) : undefined,
      '--cell-padding': props.cellPadding ?? padding,
      '--header-padding': props.headerPadding ?? padding,
      '--row-height': rowHeight && `${rowHeight}px`,
      '--titles-top': `${titlesTop}px`,
    } as CSSProperties,
  }
  const header = columns.some(({ title }) => title) && (
    <HeaderCells columns={columns} sortColumn={sortColumn} sortAscending={sortAscending} />
  )

  if (scroller === null) return
  if (scroller) {
    return (
      // What is around it is as wide as the table, so that it can stay in sight too.
      <div style={{ minWidth: widthOf(columns) }}>
        <TableVirtuoso<Row, TableContext>
          customScrollParent={scroller}
          data={rows}
          computeItemKey={(_, row) => rowKey(row)}
          initialItemCount={Math.min(rows.length, 20)}
          defaultItemHeight={rowHeight}
          increaseViewportBy={400}
          context={{ ...table, 'aria-rowcount': rows.length + 1 }}
          components={longTable as TableComponents<Row, TableContext>}
          fixedHeaderContent={header ? () => header : null}
          itemContent={(index, row) => <RowCells columns={columns} row={row} index={index} />}
        />
      </div>
    )
  }
  return (
    // biome-ignore lint/a11y/noNoninteractiveTabindex: it scrolls, with the keyboard too
    <section aria-label={label} tabIndex={0} className={styles.box}>
      <table {...table}>
        <thead>{header}</thead>
        <tbody>
          {rows.map((row, index) => (
            <tr key={rowKey(row)} className={index % 2 ? styles.shaded : undefined}>
              <RowCells columns={columns} row={row} index={index} />
            </tr>
          ))}
        </tbody>
      </table>
    </section>
  )
}

interface TableContext {
  readonly 'aria-label': string
  readonly 'aria-rowcount': number
  readonly className: string | undefined
  readonly style: CSSProperties
}

/** The elements of a table that has only some of its rows. */
const longTable: TableComponents<unknown, TableContext> = {
  Table: ({ context, style, ...table }) => (
    <table {...table} {...context} style={{ ...style, ...context.style }} />
  ),
  TableHead: ({ context, style, ...head }) => <thead {...head} className={styles.stickyHead} />,
  TableRow: ({ context, item, ...row }) => (
    <tr
      {...row}
      aria-rowindex={row['data-index'] + 2}
      className={row['data-index'] % 2 ? styles.shaded : undefined}
    />
  ),
}
