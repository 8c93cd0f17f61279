import { type TableComponents, TableVirtuoso } from 'react-virtuoso'
import styles from './HXTable.module.css'
import { RowCells } from './HXTableCells'
import type { TableParts } from './WholeTable'

interface LongTableProps<Row> extends TableParts<Row> {
  /** The element that scrolls. */
  scroller: HTMLElement
  rowHeight: number | undefined
}

/** Draws only the rows in sight. */
export default function LongTable<Row>(props: LongTableProps<Row>) {
  const { look, header, columns, rows, rowKey, scroller, rowHeight } = props
  return (
    <TableVirtuoso<Row, TableContext>
      customScrollParent={scroller}
      data={rows}
      computeItemKey={(_, row) => rowKey(row)}
      initialItemCount={Math.min(rows.length, 20)}
      defaultItemHeight={rowHeight}
      increaseViewportBy={400}
      context={{ ...look, 'aria-rowcount': rows.length + 1 }}
      components={elements as TableComponents<Row, TableContext>}
      fixedHeaderContent={header ? () => header : null}
      itemContent={(index, row) => <RowCells columns={columns} row={row} index={index} />}
    />
  )
}

type TableContext = TableParts<never>['look'] & { readonly 'aria-rowcount': number }

const elements: TableComponents<unknown, TableContext> = {
  Table: ({ context, style, ...table }) => (
    <table {...table} {...context} style={{ ...style, ...context.style }} />
  ),
  TableHead: ({ context, style, ...head }) => <thead {...head} className={styles.head} />,
  TableRow: ({ context, item, ...row }) => (
    <tr
      {...row}
      aria-rowindex={row['data-index'] + 2}
      className={row['data-index'] % 2 ? styles.shaded : undefined}
    />
  ),
}
